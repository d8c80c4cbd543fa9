/*
 * Checks the flight of reward icons, the decoding of character codes and the splitting of a list.
 * The reward test needs the mounted content, the item and effect templates, both managers and a
 * sized UI object in place before it creates the icons; it then advances the clock and looks at
 * them on the way and at rest.
 */
using Brisklume;
using WqKit;

namespace FrameworkTests;

public class MiscUtilsTests : StageTest
{
    [Fact]
    public void Rewards_fly_into_rows_and_say_when_all_have_landed()
    {
        var content = Assets.MountContent();
        var template = SceneObject.NewTemplate("RewardItem");
        template.Add<FlyProp>();
        Assets.Add("UIRewardAnimation/RewardItem", template);
        foreach (var effect in new[] { "Gold_flying_y", "arrived_reward" }) Assets.Add("Effects/Particle/Gold/" + effect, SceneObject.NewTemplate(effect));
        new SceneObject("pools").Add<GameObjectPoolManager>();
        new SceneObject("effects").Add<EffectController>();
        new SceneObject("UI").AddRect().SizeDelta = new(1000, 100);
        var parent = new SceneObject("rewards");

        var landed = -1f;
        var start = Clock.Time;
        var rewards = Enumerable.Range(0, 5).Select(i => new SystemAwardItem(i == 1 ? SysteItemType.Skin : SysteItemType.Diamond, 0, 1)).ToList();
        var icons = MiscUtils.CreateGiftRewards(rewards, parent, null, () => landed = (float)(Clock.Time - start));
        // Icons 0 and 3 open the rows of three and two; the others are not shown yet.
        Assert.Equal([true, false, false, true, false], icons.Select(i => i.Active));
        Runner.Advance(1);
        Assert.Equal(["arrived_reward"], icons[0].Children.Select(c => c.Name));
        Runner.Advance(3);
        Assert.Equal(1.4f, landed, 0.05f);
        // Icons stand 150 apart with each row centred: -150, 0, 150 for three and -75, 75 for two.
        Assert.Equal([-150, 0, 150, -75, 75], icons.Select(i => MathF.Round(i.LocalPosition.X)));
        Assert.Equal([15, 15, 15, -5, -5], icons.Select(i => MathF.Round(i.LocalPosition.Y)));
        // The skin, at index 1, ends at double size.
        Assert.Equal([1, 2, 1, 1, 1], icons.Select(i => MathF.Round(i.LocalScale.X, 3)));
        Assert.Empty(icons[0].Children);
        Assert.Empty(Errors);
        foreach (var source in content) Assets.Unmount(source);
    }

    /// <summary>
    /// A code is a capital U with eight hex digits. Half a surrogate pair, other letters and the
    /// lower-case form stay as text.
    /// </summary>
    [Theory]
    [InlineData(@"a\U0001F600b\U00000041", "a😀bA")]
    [InlineData(@"\U0000D83D \Uzzzzzzzz \u0041", @"\U0000D83D \Uzzzzzzzz \u0041")]
    public void Codes_become_characters(string text, string expected) => Assert.Equal(expected, MiscUtils.DecodeUTF16(text));

    /// <summary>
    /// Fewer than three items give two empty lists, not a front list with everything.
    /// </summary>
    [Theory]
    [InlineData(2, "", ""), InlineData(3, "0,1", "2"), InlineData(4, "0,1,2", "3"), InlineData(5, "0,1,2", "3,4")]
    public void A_list_is_split_in_two(int count, string front, string back)
    {
        MiscUtils.SplitListByTow(Enumerable.Range(0, count).ToList(), out var one, out var two);
        Assert.Equal((front, back), (MiscUtils.GetArrayString(one.ToArray()), MiscUtils.GetArrayString(two.ToArray())));
    }
}
