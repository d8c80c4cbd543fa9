/*
 * Checks how a skin group offers its looks to a player. Reload puts small JSON tables in place,
 * Init works out the triples of looks, and a player gets one of them, which the save written by
 * Text keeps. Tables have to be loaded before the player is made.
 */
using Brisklume;
using PlayerTests;

namespace MetaTests;

public sealed class SkinTests : PlayerTest
{
    /// <summary>
    /// [[1,2]] bars 1 and 2 from the same triple, so 123 and 124 drop out of the four triples of 1
    /// to 4 and leave 134 and 234. Two looks make no triple.
    /// </summary>
    [Theory]
    [InlineData("[1,2,3,4]", "[[1,2]]", "134 234")]
    [InlineData("[1,2,3,4]", "[]", "123 124 134 234")]
    [InlineData("[1,2,3,4]", "[[1,3],[2,3]]", "124")]
    [InlineData("[1,2]", "[]", "")]
    public void A_group_offers_three_looks_that_go_together(string looks, string mutex, string expected)
    {
        Reload(("SkinGroupConfig", $$$"""{"x":{"G":{"skinIds":["Bed"],"index":{{{looks}}},"mutex":{{{mutex}}} } } }"""), ("SkinConfig", """{"x":{"1":{"id":"Bed","index":7}}}"""));
        SkinConfig.Init();
        Errors.Clear();
        var groups = SkinConfig.Current.GetGroupItems("G")!.AllIndexGroups.Select(group => string.Concat(group)).ToList();
        Assert.Equal(expected, string.Join(' ', groups));
        var user = NewPlayer();
        var offered = user.GetSkinGroupStatus("G")!.UnlockSkins;
        // Without triples, groups is empty and Contains is false, just as expected != "" is.
        Assert.Equal(expected != "", groups.Contains(string.Concat(offered.Order())));
        // It wears the first one, or what there is.
        Assert.Equal(expected != "" ? offered.Min() : 7, user.GetSkinStatus("Bed").CurrSkin);
    }

    [Fact]
    public void What_was_drawn_for_a_player_stays()
    {
        Reload(("SkinGroupConfig", """{"x":{"G":{"skinIds":["Bed"],"index":[1,2,3,4,5,6,7,8,9],"mutex":[]}}}"""));
        SkinConfig.Init();
        var user = NewPlayer();
        var drawn = string.Join(',', user.GetSkinGroupStatus("G")!.UnlockSkins);
        Assert.Contains($"\"unlockedSkins\":[{drawn}]", Text(user));
        Assert.Equal(drawn, string.Join(',', NewPlayer(Text(user)).GetSkinGroupStatus("G")!.UnlockSkins));
        // Half a draw is drawn anew.
        Assert.Equal(3, NewPlayer("""{"dataVersion":8,"skinGroups":{"G":{"unlockedSkins":[1,2]}}}""").GetSkinGroupStatus("G")!.UnlockSkins.Count);
    }

    [Fact]
    public void The_first_choice_is_free_until_one_is_owned()
    {
        var sofa = NewPlayer().GetSkinStatus("Sofa");
        Assert.True(sofa.IsInitFree);
        sofa.UnlockSkin(2, TrackGotSource.Visit, true);
        // && runs from left to right, so the last check sees the state after 2 was removed.
        Assert.True(sofa.HasNewSkins && sofa.IsNewUnlockSkin(2) && sofa.RemoveNewUnlockSkin(2) && !sofa.HasNewSkins);
        sofa.GotSkin(1, TrackGotSource.Edit, false);
        Assert.False(sofa.IsInitFree);
    }
}
