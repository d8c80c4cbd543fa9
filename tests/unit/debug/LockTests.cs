/*
 * Tests the lock before the makers' tools. It opens when the answer file holds the MD5 of the text
 * kept in Prefs, which LetIn writes; Opens asks WqCheat to compare the two again. The last test
 * follows the lock through whole launches, as a player and then as a maker.
 */
using Brisklume;

namespace DebugTests;

public sealed class LockTests : MakersTest
{
    static bool Opens()
    {
        // Uses the living instance if there is one, so later calls check again after the text or
        // file has changed.
        var cheat = WqCheat.instance ?? new SceneObject("Lock").Add<WqCheat>();
        cheat.TryLocalGetAuth();
        return cheat.authorized;
    }

    [Fact]
    public void Only_a_device_with_a_text_and_its_answer_is_open()
    {
        // The answer to no text at all is known to everybody.
        LetIn("");
        Assert.False(Opens());
        LetIn();
        Assert.True(Opens());
        // The digest is compared with its case: the same digits in capitals don't open.
        File.WriteAllText(Answer, File.ReadAllText(Answer).ToUpperInvariant());
        Assert.False(Opens());
        LetIn();
        // The answer still belongs to the former text.
        Prefs.Set("CheatCheckBase", "other words");
        Assert.False(Opens());
        File.Delete(Answer);
        Assert.False(Opens());
        Assert.Empty(Errors);
    }

    /// <summary>Whoever taps a code is asked for by name, and what stands in it can't change the question.</summary>
    [Fact]
    public void A_question_for_the_answer_is_escaped()
    {
        Prefs.Set("CheatCheckApp", "a&b");
        var cheat = new SceneObject("Lock").Add<WqCheat>();
        (cheat.UserId, cheat.Code) = ("U 1", "123");
        Assert.Equal("?appId=a%26b&id=U%201&code=123", cheat.GetUrl());
    }

    [Fact]
    public void A_player_has_no_tools_and_a_maker_loses_them_with_the_answer()
    {
        Launch();
        Assert.Null(Cheat.Current);
        Assert.Null(Scenes.FindObject("Cheat(Clone)", inactive: true));
        Assert.False(Game.IsCheat);
        Runner.Reset();
        // The reset makes room for a second launch in the same test. What is mounted here has to
        // be unmounted at the end.
        var more = Assets.MountContent();
        LetIn();
        Launch();
        Assert.True(Cheat.Current!.Object.Active);
        Press("Close Cheat");
        Until(static () => Scenes.FindObject("Alert_OK(Clone)") != null || UIManager.Instance!.GetHolderByType(UIHolderType.Box)!.GetInChildren<Alert>() != null);
        // Closing the tools deletes the answer as well, so the next start is a player's.
        Assert.False(Game.IsCheat || File.Exists(Answer) || GameConfig.useCheatServer);
        foreach (var source in more) Assets.Unmount(source);
    }
}
