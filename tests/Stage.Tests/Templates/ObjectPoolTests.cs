using HoaDang.Stages.Nodes;
using HoaDang.Stages.Packages;
using HoaDang.Stages.Templates;
using HoaDang.Stages.Tests.Packages;
using HoaDang.Stages.Timing;
using Xunit;

namespace HoaDang.Stages.Tests.Templates;

public sealed class ObjectPoolTests : IDisposable
{
    private const string Coin = "Lobby/Coin";

    private readonly Stage stage = Stage.Headless(new ManualClock());
    private readonly HttpClient http = new();
    private readonly ObjectPool pool;

    public ObjectPoolTests()
    {
        var packages = new PackageStore(new PackageSource(http, new ManualClock()), new PackageCache(""));
        packages.Add(new Package("Lobby", TestPackage.Content(new Dictionary<string, string> { ["Coin.xml"] = "<node/>" })));
        pool = new(new TemplateStore(packages), stage.Root.AddChild("Pool"));
    }

    public void Dispose() => http.Dispose();

    [Fact]
    public void WhatComesBackFirstIsHandedOutFirst()
    {
        pool.CreatePool(Coin, 2);
        var (a, b, more) = (Spawn(), Spawn(), Spawn());
        Assert.Equal(3, stage.Root.Children.Count(static node => node.Shown && node.Name == "Coin"));

        pool.Recycle(b);
        pool.Recycle(a);
        pool.Recycle(more);
        pool.Recycle(more); // Twice.
        stage.Step();
        Assert.False(a.Shown);
        Assert.Equal((3, 0), (pool.CountPooled(Coin), pool.CountSpawned(Coin)));

        a.DestroyNow(); // By somebody else.
        Assert.Equal([b, more], [Spawn(), Spawn()]);
    }

    [Fact]
    public void WhatNoPoolHandsOutIsDestroyedWhenItComesBack()
    {
        var loose = Spawn();
        pool.CreatePool(Coin);
        var kept = Spawn();
        pool.ClearPool();
        Assert.True(pool.IsSpawned(kept));
        stage.Step();
        pool.Recycle(loose);
        pool.Recycle(kept);
        stage.Step();

        Assert.True(loose.Destroyed && kept.Destroyed);
    }

    [Fact]
    public void ClearingCanBeCalledOff()
    {
        pool.CreatePool(Coin, 4);
        pool.ClearPool(0.5.Seconds());
        pool.ClearAllRemoveDelay();
        stage.Run(1.Seconds());

        Assert.Equal(4, pool.CountPooled(Coin));
    }

    private Node Spawn() => pool.Spawn(Coin, stage.Root);
}
