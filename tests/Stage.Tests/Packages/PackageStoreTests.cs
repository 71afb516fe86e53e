using System.Net;
using System.Text.Json;
using HoaDang.Stages.Drawing;
using HoaDang.Stages.Packages;
using HoaDang.Stages.Timing;
using Xunit;

namespace HoaDang.Stages.Tests.Packages;

public sealed class PackageStoreTests : IDisposable
{
    private static readonly byte[] Lobby = TestPackage.Content(new Dictionary<string, string> { ["Sound/Click.ogg"] = "ogg" }, "logo");

    private readonly string folder = Directory.CreateTempSubdirectory("packages").FullName;
    private readonly FakeServer server = new();
    private readonly ManualClock clock = new();

    [Fact]
    public async Task WhatWasAskedForBeforeItsPackageCameFillsItself()
    {
        var store = await OpenStore();
        var sprite = store.Sprite("logo", "Lobby");
        Assert.Null(sprite.Sheet);
        Assert.Null(store.Sound("Lobby:Click"));

        await Load(store, "Lobby");

        Assert.Equal(20, sprite.Size.X);
        Assert.Same(sprite, store.Sprite("logo", "Lobby"));
        Assert.Equal("ogg"u8.ToArray(), store.Sound("Lobby:Click"));

        store.Remove("Lobby");
        Assert.Null(sprite.Sheet);
        await Load(store, "Lobby");
        Assert.NotNull(sprite.Sheet);
    }

    [Fact]
    public void TheAskersOwnPictureReplacesASharedOneWhenItComes()
    {
        var store = new PackageStore(new PackageSource(new HttpClient(server, disposeHandler: false), clock), new PackageCache(folder));
        store.Add(new Package("BuiltIn", TestPackage.Content(new Dictionary<string, string> { ["shared.txt"] = "BuiltIn\nCommon\n" })));
        store.Add(new Package("Common", TestPackage.Content(null, "coin")));
        var sprite = store.Sprite("coin", "Cowboy");
        Assert.Equal("Common/sheets/0.webp", sprite.Sheet!.Name);

        store.Add(new Package("Cowboy", TestPackage.Content(null, "coin")));
        Assert.Equal("Cowboy/sheets/0.webp", sprite.Sheet!.Name);
    }

    [Fact]
    public async Task ASecondRunTakesThePackageFromTheCacheAndRepairsADamagedOne()
    {
        await Load(await OpenStore(), "Lobby");
        Assert.Equal(1, server.Fetched("android-Lobby"));

        var second = await OpenStore();
        Assert.False(second.NeedsDownload("Lobby"));
        await Load(second, "Lobby");
        Assert.Equal(1, server.Fetched("android-Lobby"));

        var file = Assert.Single(Directory.GetFiles(folder));
        File.WriteAllBytes(file, [.. File.ReadAllBytes(file).SkipLast(1), 77]);
        await Load(await OpenStore(), "Lobby");
        Assert.Equal(2, server.Fetched("android-Lobby"));
        Assert.Equal(Lobby, File.ReadAllBytes(file));
    }

    [Fact]
    public async Task AnInterruptedDownloadIsTriedAgain()
    {
        var store = await OpenStore();
        server.Failures = 2;

        await Load(store, "Lobby");

        Assert.True(store.IsLoaded("Lobby"));
        Assert.Equal(3, server.Fetched("android-Lobby"));
    }

    [Theory]
    [InlineData(null, 6)]
    [InlineData(HttpStatusCode.ServiceUnavailable, 3)]
    public async Task ALineMayComeBackButAServerThatSaysNoIsBelievedSoon(HttpStatusCode? refusal, int attempts)
    {
        var store = await OpenStore();
        (server.Failures, server.Refusal) = (int.MaxValue, refusal);

        Assert.False((await Load(store, "Lobby")).Succeeded);
        Assert.Equal(attempts, server.Fetched("android-Lobby"));
    }

    /// <summary>A player with 1 Mbit/s needs a minute and a half for the largest package; his line seldom holds so long.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task ADownloadGoesOnWhereTheLineLeftIt(bool silently)
    {
        var store = await OpenStore(TimeSpan.FromSeconds(0.2));
        (server.Portion, server.Gap, server.FallsSilent) = (Lobby.Length / 8, 1, silently);

        Assert.True((await Load(store, "Lobby")).Succeeded);
    }

    [Fact]
    public async Task WhoTriesAgainAfterAFailureKeepsWhatHasCome()
    {
        var store = await OpenStore();
        (server.Portion, server.Gap) = ((Lobby.Length / 2) + 1, int.MaxValue);
        Assert.False((await Load(store, "Lobby")).Succeeded);

        server.Failures = 0;
        Assert.True((await Load(store, "Lobby")).Succeeded);
        Assert.Equal(Lobby.Length, server.Sent);
    }

    /// <summary>One that is always broken isn't fetched for ever, though each attempt brings something.</summary>
    [Theory]
    [InlineData(2, true)]
    [InlineData(int.MaxValue, false)]
    public async Task APackageThatBreaksOnItsWayComesAnewPieceByPiece(int damages, bool succeeds)
    {
        var store = await OpenStore();
        (server.Portion, server.Damages) = (Lobby.Length / 8, damages);

        Assert.Equal(succeeds, (await Load(store, "Lobby")).Succeeded);
        Assert.Equal(succeeds ? 1 : 0, Directory.GetFiles(folder).Length);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(100)]
    public async Task AServerThatFallsSilentIsGivenUp(int bytesBefore)
    {
        server.Silence = bytesBefore;
        var source = new PackageSource(new HttpClient(server, disposeHandler: false), clock)
        {
            Address = new Uri("http://localhost/1/"),
            Patience = TimeSpan.FromSeconds(0.05),
        };

        await Assert.ThrowsAsync<TimeoutException>(() =>
            Patiently(source.Fetch("android-Lobby", static content => content, progress: null, TestContext.Current.CancellationToken)));
    }

    [Fact]
    public async Task AFailedLoadCanBeAskedForAnew()
    {
        var store = await OpenStore();
        server.Files["android-Lobby"] = [1, 2, 3]; // Not what the list promises.
        var load = await Load(store, "Lobby");
        Assert.False(load.Succeeded);
        Assert.Contains("damaged", load.Error!.Message, StringComparison.Ordinal);
        Assert.Empty(Directory.GetFiles(folder));

        server.Files["android-Lobby"] = Lobby;
        Assert.True((await Load(store, "Lobby")).Succeeded);
        Assert.False((await Load(store, "Unlisted")).Succeeded);
    }

    [Fact]
    public async Task APackageThatIsReplacedOnTheServerComesInItsNewVersion()
    {
        var store = await OpenStore();
        var newer = TestPackage.Content(new Dictionary<string, string> { ["news"] = "1" });
        Offer(newer);

        Assert.True((await Load(store, "Lobby")).Succeeded);
        Assert.NotNull(store.File("Lobby/news"));
        Assert.True(store.IsCurrent("Lobby"));
        Assert.Equal(newer, File.ReadAllBytes(Assert.Single(Directory.GetFiles(folder))));
    }

    [Fact]
    public async Task AMissingSpriteIsSaidOnceAndShownAsAPlaceholder()
    {
        var store = await OpenStore();
        foreach (var shared in new[] { "BuiltIn", "Common", "Slot" })
            store.Add(new Package(shared, TestPackage.Content()));
        var lines = new List<string>();
        void Keep(LogLine line)
        {
            lock (lines)
                lines.Add(line.Message);
        }

        Log.Written += Keep;
        try
        {
            var sprite = store.Sprite("no such sprite", "Lobby");
            await Load(store, "Lobby");
            store.Sprite("no such sprite", "Lobby");
            Assert.NotNull(sprite.Sheet);
            Assert.Single(lines, line => line.Contains("no such sprite", StringComparison.Ordinal));
        }
        finally
        {
            Log.Written -= Keep;
        }
    }

    [Fact]
    public void APackageThatWouldFillTheMemoryIsRefused()
    {
        var bomb = TestPackage.Content(new Dictionary<string, string> { ["zeros"] = new('0', 65 << 20) });
        Assert.True(bomb.Length < 1 << 20);
        Assert.Contains("too large", Assert.Throws<InvalidDataException>(() => new Package("Lobby", bomb)).Message, StringComparison.Ordinal);

        var sheets = new SpriteTable([new("sheets/0.webp", 65_536, 65_536)], new Dictionary<string, SpriteEntry>());
        Assert.Throws<JsonException>(() => SpriteTable.Read(sheets.Write()));
    }

    [Fact]
    public void APictureThatSaysItIsHugeIsRefusedBeforeItIsDecoded()
    {
        // The head of a bitmap of 40,000 pixels either way: four times as many bytes as a number of 32 bits can count.
        byte[] file = [.. "BM"u8, 0, 0, 0, 0, 0, 0, 0, 0, 54, 0, 0, 0, 40, 0, 0, 0, 64, 156, 0, 0, 64, 156, 0, 0, 1, 0, 24, .. new byte[200]];

        Assert.Contains("40000", Assert.Throws<InvalidDataException>(() => Pictures.Decode("huge", file, new byte[4])).Message, StringComparison.Ordinal);
    }

    [Theory]
    [InlineData("../../etc/passwd")]
    [InlineData("a/b")]
    [InlineData("")]
    public void NamesNeverBecomePaths(string name) => Assert.Throws<ArgumentException>(() => PackageNames.File(name));

    [Theory]
    [InlineData("[]")]
    [InlineData("""{ "android-lobby": 5 }""")]
    [InlineData("""{ "android-lobby": "12" }""")]
    public async Task ABrokenVersionListIsRefused(string list)
    {
        var store = await OpenStore();
        server.Files["Android.json"] = System.Text.Encoding.UTF8.GetBytes(list);
        await Assert.ThrowsAsync<InvalidDataException>(() => Patiently(store.LoadVersions(TestContext.Current.CancellationToken)));
    }

    [Fact]
    public async Task AVersionListMayBeginWithAByteOrderMark()
    {
        var store = await OpenStore();
        server.Files["Android.json"] = [.. System.Text.Encoding.UTF8.Preamble, .. "{}"u8];
        await Patiently(store.LoadVersions(TestContext.Current.CancellationToken));
    }

    public void Dispose()
    {
        server.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    private async Task<PackageStore> OpenStore(TimeSpan? patience = null)
    {
        Offer(Lobby);
        var source = new PackageSource(new HttpClient(server, disposeHandler: false), clock)
        {
            Address = new Uri("http://localhost/1/"),
            Patience = patience ?? TimeSpan.FromSeconds(15),
        };
        var store = new PackageStore(source, new PackageCache(folder));
        await store.LoadVersions(TestContext.Current.CancellationToken);
        return store;
    }

    private void Offer(byte[] lobby)
    {
        server.Files["Android.json"] = new VersionList(new Dictionary<string, PackageHash> { ["android-lobby"] = PackageHash.Of(lobby) }).Write();
        server.Files["android-Lobby"] = lobby;
    }

    private async Task<PackageLoad> Load(PackageStore store, string package)
    {
        var load = store.Load(package);
        if (load.Work is { } work)
            await Patiently(work.ContinueWith(_ => { }, TestContext.Current.CancellationToken, TaskContinuationOptions.None, TaskScheduler.Default));
        store.Step();
        return load;
    }

    /// <summary>Lets the pauses between attempts pass.</summary>
    private async Task Patiently(Task task)
    {
        while (!task.IsCompleted)
        {
            clock.Advance(TimeSpan.FromSeconds(1));
            await Task.Yield();
        }

        await task;
    }

    private sealed class FakeServer : HttpMessageHandler
    {
        private readonly List<string> asked = [];

        public Dictionary<string, byte[]> Files { get; } = [];

        public int Failures { get; set; }

        /// <summary>The status with which the server itself says no, if it isn't the line.</summary>
        public HttpStatusCode? Refusal { get; set; }

        /// <summary>After how many bytes the server says no more.</summary>
        public int? Silence { get; set; }

        /// <summary>After how many bytes of a package the line breaks each time.</summary>
        public int? Portion { get; set; }

        /// <summary>How many requests fail whenever the line has broken.</summary>
        public int Gap { get; set; }

        /// <summary>How often the first byte arrives as another one.</summary>
        public int Damages { get; set; }

        /// <summary>How many bytes have come in portions.</summary>
        public int Sent { get; private set; }

        /// <summary>Whether a broken line says nothing at all.</summary>
        public bool FallsSilent { get; set; }

        public int Fetched(string file) => asked.Count(a => a == file);

        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
        {
            if (Silence == 0)
                await Task.Delay(Timeout.Infinite, cancellationToken);
            if (Silence is { } bytes)
                return new(HttpStatusCode.OK) { Content = new StreamContent(new StallingStream(new byte[bytes])) };

            var file = request.RequestUri!.Segments[^1];
            asked.Add(file);
            if (Failures-- > 0)
            {
                if (FallsSilent)
                    await Task.Delay(Timeout.Infinite, cancellationToken);
                throw new HttpRequestException("The line was cut.", null, Refusal);
            }

            if (Portion is { } portion)
                return SendPortion(Files[file], (int)(request.Headers.Range?.Ranges.Single().From ?? 0), portion);
            return Files.TryGetValue(file, out var content)
                ? new HttpResponseMessage(HttpStatusCode.OK) { Content = new ByteArrayContent(content) }
                : new HttpResponseMessage(HttpStatusCode.NotFound);
        }

        private HttpResponseMessage SendPortion(byte[] file, int from, int portion)
        {
            var sent = file.AsSpan(from, Math.Min(portion, file.Length - from)).ToArray();
            var isLast = from + sent.Length == file.Length;
            (Sent, Failures) = (Sent + sent.Length, isLast ? 0 : Gap);
            if (from == 0 && Damages-- > 0)
                sent[0] ^= 1;
            var content = isLast ? new MemoryStream(sent) : new StallingStream(sent) { Breaks = !FallsSilent };
            var reply = new HttpResponseMessage(from > 0 ? HttpStatusCode.PartialContent : HttpStatusCode.OK) { Content = new StreamContent(content) };
            reply.Content.Headers.ContentLength = file.Length - from;
            if (from > 0)
                reply.Content.Headers.ContentRange = new(from, file.Length - 1, file.Length);
            return reply;
        }

        private sealed class StallingStream(byte[] content) : MemoryStream(content)
        {
            public bool Breaks { get; init; }

            public override async ValueTask<int> ReadAsync(Memory<byte> buffer, CancellationToken cancellationToken = default)
            {
                if (Position == Length && Breaks)
                    throw new IOException("The line was cut.");
                if (Position == Length)
                    await Task.Delay(Timeout.Infinite, cancellationToken);
                return await base.ReadAsync(buffer, cancellationToken);
            }
        }
    }
}
