using System.Numerics;
using HoaDang.Stages.Motion;
using HoaDang.Stages.Nodes;
using HoaDang.Stages.Packages;
using HoaDang.Stages.Templates;
using HoaDang.Stages.Tests.Packages;
using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;
using Xunit;

namespace HoaDang.Stages.Tests.Templates;

public sealed class TemplateTests : IDisposable
{
    private const string SharedLook = """
        <look>
          <style name="label" fontSize="14" color="#B9C8FF"/>
          <style name="big" style="label" fontSize="30"/>
          <piece name="prize" icon="coin" amount="0" w="100">
            <image sprite="{icon}" size="{w},20">
              <text name="amount" text="{amount}" at="{w / 2 - 10},0"/>
              <node name="inside"><children/></node>
            </image>
          </piece>
        </look>
        """;

    private readonly Stage stage = Stage.Headless(new ManualClock());
    private readonly HttpClient http = new();

    [Fact]
    public void APlaceOnTheCanvasHoldsWhateverTheParentsPlacesAre()
    {
        var root = Build("""
            <node size="1280,720">
              <node name="panel" at="100,50" size="200,100" pivot="top left">
                <node name="corner" anchor="top right" on="300,50"/>
                <node name="inner" grow="0.5,0" at="10,10"><node name="deep" on="-7,9"/></node>
              </node>
            </node>
            """);
        Assert.Equal(new Vector2(300, 50), root.Get("panel/corner").CanvasPosition);
        Assert.Equal(Vector2.Zero, root.Get("panel/corner").Position);
        Assert.Equal(100, root.Get("panel/inner").Width);
        Assert.Equal(new Vector2(-7, 9), root.Get("panel/inner/deep").CanvasPosition);
    }

    [Fact]
    public void APieceTakesItsParametersAndHandsTheRestToItsOutermostElement()
    {
        var root = Build("""
            <node>
              <prize name="total" amount="1.000" w="180" at="3,4" opacity="0.5"><text name="mine" text="x"/></prize>
              <prize name="plain"/>
            </node>
            """);
        var total = root.Get("total");
        Assert.Equal(new Vector2(180, 20), total.Size);
        Assert.Equal((new Vector2(3, 4), 0.5f), (total.Position, total.Opacity));
        Assert.Equal(("1.000", 80), (total.Get<Label>("amount").Text, total.Get("amount").Position.X));
        Assert.NotNull(total.Find("inside/mine"));
        Assert.Equal("0", root.Get<Label>("plain/amount").Text);
    }

    [Fact]
    public void StylesAddUpAndTheElementHasTheLastWord()
    {
        var root = Build("""<node><text name="a" text="" style="big"/><text name="b" text="" style="big label" color="#FFFFFF"/></node>""");
        Assert.Equal((30, "#b9c8ff"), (root.Get<Label>("a").FontSize, root.Get<Label>("a").Color.ToString()));
        Assert.Equal((14, "#ffffff"), (root.Get<Label>("b").FontSize, root.Get<Label>("b").Color.ToString()));
    }

    [Fact]
    public void RepeatsCountOrWalkThroughLists()
    {
        var root = Build("""
            <node>
              <repeat i="1..3"><node name="L{i}" at="{i * 10 - 5},0" if="{i != 2}"/></repeat>
              <repeat room="100 1K" words="Một trăm|Một nghìn"><text name="{room}" text="{words}"/></repeat>
            </node>
            """);
        Assert.Equal(["L1", "L3", "100", "1K"], root.Children.Select(child => child.Name));
        Assert.Equal(25, root.Get("L3").Position.X);
        Assert.Equal("Một nghìn", root.Get<Label>("1K").Text);
    }

    [Fact]
    public void ARowIsCopiedAsTheTemplateHasIt()
    {
        var root = Build("""
            <node>
              <repeat kind="row"><prize name="{kind}" active="false" amount="7"><text name="note" text="{kind}"/></prize></repeat>
            </node>
            """);
        root.Get<Label>("row/amount").Text = "changed";

        var copy = root.Get("row").Copy(root);

        Assert.True(copy.Shown);
        Assert.Equal(("7", "row"), (copy.Get<Label>("amount").Text, copy.Get<Label>("inside/note").Text));
    }

    [Fact]
    public void WidgetsFindEachOtherByPathAndNothingIsShownBeforeAllIsThere()
    {
        var root = Build("""
            <node with="toggles">
              <toggle name="a" mark="light" sprite="coin"><node name="light"/></toggle>
              <toggle name="b" group=".." isOn="true" sprite="coin" mark="../sign"/>
              <node name="sign" active="false"/>
            </node>
            """);
        Assert.True(root.Get("sign").Shown);
        Assert.Same(root.Get<Toggle>("b"), root.Get<ToggleGroup>().Current);
    }

    [Fact]
    public void ClipsMoveTheNodesOfTheirElement()
    {
        var root = Build("""
            <node>
              <node name="Hat"/>
              <clip name="Lift" opens="true"><move node="Hat" what="dy" keys="0:0 1:10" ease="linear"/><call at="0.5" name="Half"/></clip>
              <repeat room="1 2"><clip name="Room{room}"><move node="Hat" what="x" keys="0:{room}"/></clip></repeat>
            </node>
            """);
        var calls = 0;
        root.Get<Animator>().On("Half", () => calls++);
        stage.Run(TimeSpan.FromSeconds(0.5));
        Assert.Equal(5, root.Get("Hat").Offset.Y, 0.01);
        Assert.Equal(1, calls);

        root.Get<Animator>().Play("Room2");
        Assert.Equal(2, root.Get("Hat").Position.X);
    }

    [Theory]
    [InlineData("<node>\n<imege/></node>", 2, "no element \"imege\"; did you mean \"image\"?")]
    [InlineData("<node>\n<image\nsprit=\"coin\"/></node>", 3, "no attribute \"sprit\"; did you mean \"sprite\"")]
    [InlineData("<node>\n<image sprite=\"gold\"/></node>", 2, "no sprite \"gold\" in Lobby")]
    [InlineData("<node>\n<text text=\"\" style=\"lable\"/></node>", 2, "no style \"lable\"; did you mean \"label\"?")]
    [InlineData("<node>\n<text text=\"\" color=\"red\"/></node>", 2, "expected #rrggbb")]
    [InlineData("<node>\n<node name=\"a\"/><node name=\"a\"/></node>", 2, "two children called \"a\"")]
    [InlineData("<node>\n<node at=\"{i},0\"/></node>", 2, "there is no \"i\"")]
    [InlineData("<node>\n<node at=\"1,2,3\"/></node>", 2, "expected one or two numbers")]
    [InlineData("<node>\n<toggle sprite=\"coin\" mark=\"x\"/></node>", 2, "no node \"x\"")]
    [InlineData("<node>\n<clip name=\"a\"><move node=\"b\" what=\"x\" keys=\"0:1\"/></clip></node>", 2, "no such child")]
    [InlineData("<node>\n<clip name=\"a\"><move what=\"sise\" keys=\"0:1\"/></clip></node>", 1, "moves \"sise\"")]
    [InlineData("<node>\n<clip name=\"a\" next=\"b\"/></node>", 1, "followed by \"b\"")]
    [InlineData("<node>\n<text text=\"\">words</text></node>", 2, "words stand in attributes")]
    [InlineData("<node>\n<piece name=\"a\"><b/></piece><piece name=\"b\"><a/></piece><a/></node>", 2, "holds itself")]
    [InlineData("<node>\n<image sprite=\"Cowboi:coin\"/></node>", 2, "there is no package \"Cowboi\"")]
    [InlineData("<node>\n<node name=\"a/b\"/></node>", 2, "a slash parts the names")]
    [InlineData("<node>\n<node w=\"NaN\"/></node>", 2, "expected a number")]
    [InlineData("<node>\n<clip name=\"a\"><move what=\"x\" keys=\"0:1 1:far\"/></clip></node>", 1, "\"far\", which is no number")]
    [InlineData("<node>\n<node></node>", 2, "")]
    public void AMistakeIsToldWithItsPlace(string template, int line, string problem)
    {
        var problems = new List<TemplateException>();
        try
        {
            Build(template, problems.Add);
        }
        catch (TemplateException e)
        {
            problems.Add(e);
        }

        var told = Assert.Single(problems);
        Assert.Equal(("Lobby/Test.xml", line), (told.File, told.Line));
        Assert.Contains(problem, told.Problem, StringComparison.Ordinal);
    }

    public void Dispose() => http.Dispose();

    private Node Build(string template, Action<TemplateException>? problem = null)
    {
        var packages = new PackageStore(new PackageSource(http, new ManualClock()), new PackageCache(""));
        packages.Add(new Package("BuiltIn", TestPackage.Content(new Dictionary<string, string> { ["Look/shared.xml"] = SharedLook }, "coin")));
        packages.Add(new Package("Lobby", TestPackage.Content(new Dictionary<string, string> { ["Test.xml"] = template })));
        stage.Sprites = packages;
        return new TemplateStore(packages) { Problem = problem }.Build("Lobby/Test", stage.Root);
    }
}
