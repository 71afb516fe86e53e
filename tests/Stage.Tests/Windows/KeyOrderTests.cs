using HoaDang.Stages.Timing;
using HoaDang.Stages.Widgets;
using HoaDang.Stages.Windows;
using Raylib_cs;
using Xunit;

namespace HoaDang.Stages.Tests.Windows;

/// <summary>A slow machine takes in at one look what a player has struck one after the other. By then he has let go of all keys.</summary>
public sealed class KeyOrderTests
{
    private static readonly Dictionary<char, KeyboardKey> Named = new()
    {
        ['↵'] = KeyboardKey.Enter,
        ['⇥'] = KeyboardKey.Tab,
        ['⌫'] = KeyboardKey.Backspace,
        ['^'] = OperatingSystem.IsMacOS() ? KeyboardKey.LeftSuper : KeyboardKey.LeftControl,
        ['⇧'] = KeyboardKey.LeftShift,
        ['①'] = KeyboardKey.Kp1,
    };

    /// <param name="keys">Those of each look; a blank stands between two.</param>
    /// <param name="letters">What the system says that they have written.</param>
    /// <param name="expected">What stands in the fields when Enter is struck.</param>
    [Theory]
    [InlineData("LAN⇥MK↵", "lanmk", "lan mk")]
    [InlineData("LANB⌫H↵", "lanbh", "lanh")]
    [InlineData("AB↵CD", "abcd", "ab")]
    [InlineData("①①↵①", "111", "11")]
    [InlineData("LA⌫N↵", "laân", "lân")] // So input methods correct a letter: no key writes the new one.
    [InlineData("LA⌫↵", "laâ", "lâ")]
    [InlineData("VIEET⇥A↵", "viêta", "viêt a")] // Others write when a word is done.
    [InlineData("↵", "aaa", "aaa")] // A key that was held.
    [InlineData("^V↵", "", "dán")]
    [InlineData("A⇥^V↵", "a", "a dán")]
    [InlineData("A^ VB↵", "a b", "adánb")]
    [InlineData("AB^A CD↵", "ab cd", "cd")]
    [InlineData("⇧A⇥B↵", "Ab", "A b")]
    [InlineData("⇧A ⇥B↵", "A b", "A b")]
    public void WhatIsStruckArrivesInItsOrder(string keys, string letters, string expected)
    {
        var stage = Stage.Headless(new ManualClock());
        stage.Clipboard.Text = "dán";
        InputField[] fields = [.. Enumerable.Range(0, 3).Select(i => Add(stage, i * 100))];
        var sent = "";
        foreach (var field in fields)
            field.Submitted += _ => sent = string.Join(' ', fields.Select(static each => each.Text)).TrimEnd();
        fields[0].Focus();

        var order = new KeyOrder(stage.Keyboard);
        var looks = keys.Split(' ');
        for (var i = 0; i < looks.Length; i++)
        {
            var isLast = i == looks.Length - 1;
            order.Take([.. looks[i].Select(KeyOf)], new(letters.Split(' ')[i].EnumerateRunes()), _ => isLast);
            stage.Step();
        }

        Assert.Equal(expected, sent);
    }

    private static KeyboardKey KeyOf(char key) => Named.GetValueOrDefault(key, (KeyboardKey)key);

    private static InputField Add(Stage stage, float y)
    {
        var node = stage.Root.AddChild().With(new InputField(), 200, 40);
        node.Position = new(0, y);
        return node.Get<InputField>();
    }
}
