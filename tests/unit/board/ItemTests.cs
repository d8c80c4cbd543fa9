/*
 * Checks single pieces and obstacles without a board: their hit points, colors, flags, names and
 * resource paths, and how their configs are read from JSON and written back. Models are made by a
 * constructor or a Create method and then questioned, and a few are hit or changed first. The last
 * test adds bare cells to follow the smallest weight that a piece remembers for each stream.
 */
using Brisklume;
using WqKit;

namespace BoardTests;

public class ItemTests : StageTest
{
    [Fact]
    public void HitPointsStayWithinBoundsAndRememberTheirLastChange()
    {
        var waffle = ElementModel.CreateWaffle(4);
        // Writing the value it already has is no change, so lastHp stays at 1 and doesn't become
        // 4.
        waffle.hp = 4;
        Assert.Equal((4, 1), (waffle.hp, waffle.lastHp));
        // Too much is cut to 6 and too little to 0, and lastHp keeps the value from before the cut
        // one was stored.
        waffle.hp = 99;
        Assert.Equal((6, 4), (waffle.hp, waffle.lastHp));
        waffle.hp = -3;
        Assert.Equal((0, 6, true), (waffle.hp, waffle.lastHp, waffle.isDead));

        var well = new ElementModel(ElementType.EndlessWell, hp: 7);
        // Made with 7, the well stands at 1 after a hit and is not used up.
        well.Eliminate();
        Assert.Equal(1, well.hp);
    }

    /// <summary>
    /// A jar made with 1 is ready after three hits, one made with 104 after four. Being ready
    /// doesn't kill it, and after the reset both wait for three.
    /// </summary>
    [Theory]
    [InlineData(1, 3)]
    [InlineData(104, 4)]
    public void ATriggerCountsItsHits(int hpInLevel, int hits)
    {
        var jar = new ElementModel(ElementType.JamJar, hp: hpInLevel);
        for (var i = 0; i < hits; i++)
        {
            Assert.False(jar.isReadyToTrigger);
            jar.Eliminate();
        }
        Assert.True(jar is { isReadyToTrigger: true, isDead: false });
        jar.ResetTriggerCD();
        Assert.Equal(3, jar.triggerCD);
    }

    [Theory]
    [InlineData(BombType.Horizontal, 0, ElementColor.None)]
    [InlineData(BombType.Square, 0, ElementColor.None)]
    [InlineData(BombType.Cross, 0, ElementColor.None)]
    [InlineData(BombType.Dye, 0, ElementColor.Red)]
    [InlineData(BombType.Vertical, 1, ElementColor.Red)]
    [InlineData(BombType.Color, 1, ElementColor.None)]
    public void BombsLoseTheirColor(BombType kind, int variant, ElementColor color)
    {
        // Has to be set before the bomb is made, as the color is looked at right after. With
        // variant 0 the dye bomb keeps its red, with variant 1 the vertical one does.
        GameConfig.VUZ_TYPE = variant;
        var bomb = new ElementModel(new ElementConfig(kind, ElementColor.Red));
        Assert.Equal((color, 1, 1), (bomb.color, bomb.hp, bomb.lastHp));
    }

    [Theory]
    [InlineData(ElementType.Bomb)]
    [InlineData(ElementType.HoneyJar)]
    public void WhatLiesNoCertainWayLiesEitherWay(ElementType type)
    {
        // No subType is given, so each new piece draws 1 or 2. Of 400 about 200 fall on either
        // side with a deviation of 10, so the bounds of 150 and 250 are practically never passed
        // by chance.
        var ways = Enumerable.Range(0, 400).CountBy(_ => new ElementModel(type).subType).ToDictionary();
        Assert.Equal(2, ways.Count);
        Assert.All([1, 2], way => Assert.InRange(ways[way], 150, 250));
    }

    [Fact]
    public void ALittleMushroomIsLeftAloneUntilItHasGrown()
    {
        var mushroom = new ElementModel(ElementType.Mushroom, 1);
        Assert.True(mushroom is { isSwappable: false, isMovable: false, isElimByMatch: false, isSideElimByMatch: false, isElimByBomb: false });
        Assert.Equal(ElementCombo.Invalid, mushroom.combo);
        mushroom.subType = 0;
        // The flags and the combo belong to the kind, so they are worked out anew after subType
        // has changed.
        mushroom.ResetProperties();
        Assert.True(mushroom is { isSwappable: true, isMovable: true, isElimByMatch: true, isSideElimByMatch: true, isElimByBomb: true });
        Assert.Equal(ElementCombo.Normal, mushroom.combo);
    }

    [Fact]
    public void AStoneOpensToItsNeighboursWhenItIsCracked()
    {
        // Two hit points mean it is still whole and a match beside it does nothing; at 1 it can be
        // hit from the side.
        Assert.False(new ElementModel(ElementType.Stone, hp: 2).isSideElimByMatch);
        Assert.True(new ElementModel(ElementType.Stone, hp: 1).isSideElimByMatch);
    }

    [Fact]
    public void AnUmbrellaWantsEachOfItsColorsOnce()
    {
        // The hp of 1 that is passed in doesn't count: the kind decides. Kind 3 has 6, one for
        // each of the six colors listed below.
        Assert.Equal([5, 5, 6, 6, 7, 4], Enumerable.Range(0, 6).Select(kind => new ElementModel(ElementType.Umbrella, kind, hp: 1).hp));
        var umbrella = new ElementModel(ElementType.Umbrella, 3);
        // Sorted first, because the order in which the colors are kept doesn't matter.
        Assert.Equal([ElementColor.Red, ElementColor.Blue, ElementColor.Green, ElementColor.Yellow, ElementColor.Brown, ElementColor.Pink],
            umbrella.umbrellaColorsToGet.Order());
        Assert.Equal(new GridSize(2, 2), umbrella.size);
    }

    /// <summary>
    /// What decides can be the hit points, as with a jelly at 0 or a jar at 100, or the subType, as
    /// with a carriage, where the head can be reached and the tail can't.
    /// </summary>
    [Theory]
    [InlineData(ElementType.Jelly, 0, 1, true)]
    [InlineData(ElementType.Jelly, 0, 0, false)]
    [InlineData(ElementType.MusicNote, 1, 1, true)]
    [InlineData(ElementType.Bomb, (int)BombType.Color, 1, true)]
    [InlineData(ElementType.Lamp, 0, 2, true)]
    [InlineData(ElementType.JamJar, 0, 1, true)]
    [InlineData(ElementType.JamJar, 0, 100, false)]
    [InlineData(ElementType.Alternater, 0, 1, true)]
    [InlineData(ElementType.TrainCarriage, 1, 1, true)]
    [InlineData(ElementType.TrainCarriage, 2, 1, false)]
    [InlineData(ElementType.Fairy, 0, 1, false)]
    [InlineData(ElementType.Book, 0, 1, false)]
    public void TheSpoonReaches(ElementType type, int subType, int hp, bool reached)
    {
        var element = new ElementModel(type, subType, hp: hp);
        Assert.Equal(reached, element.CanUseProp(PropsType.Spoon));
        // The cross is refused in every one of these cases, also where the spoon works.
        Assert.False(element.CanUseProp(PropsType.Cross));
    }

    [Fact]
    public void TheSpoonBreaksObstaclesButForChains()
    {
        Assert.True(ObstacleModel.CreatePretzel().CanUseProp(PropsType.Spoon));
        Assert.False(new ObstacleModel(ObstacleType.Chain, 1).CanUseProp(PropsType.Spoon));
        Assert.False(new ObstacleModel(ObstacleType.Container, 0).CanUseProp(PropsType.Spoon));
    }

    [Fact]
    public void NamesAndTemplatesFollowTheKind()
    {
        Assert.Equal("JellyRed", ElementModel.CreateJelly(ElementColor.Red).name);
        // This bomb was asked for in red, but its name carries no color.
        Assert.Equal("BombColor", ElementModel.CreateBomb(BombType.Color, ElementColor.Red).name);
        Assert.Equal("MusicNoteNoneRed", ElementModel.CreateCannonBall().name);
        var gift = ElementModel.CreateGift(ElementColor.Red, GiftType.Bobm, 1);
        // The name follows a later change of color, so it must not be kept from before.
        gift.color = ElementColor.Blue;
        Assert.Equal("GiftBobmBlue", gift.name);

        // All jellies share one resource, so the color is in the name but not in the path. Trains
        // and stations choose theirs by subType.
        Assert.Equal("Level/Elements/SpineJelly", ElementModel.CreateJelly(ElementColor.Red).GetResPath());
        Assert.EndsWith("TrainStation_Right", new ElementModel(ElementType.TrainStation, 3).GetResPath());
        Assert.EndsWith("TrainCarriage_Head", new ElementModel(ElementType.TrainCarriage, 1).GetResPath());
        Assert.EndsWith("TrainCarriage_Tail", new ElementModel(ElementType.TrainCarriage, 2).GetResPath());
    }

    /// <summary>
    /// Each text has to come back letter for letter, so the order of the keys counts as well. The
    /// hp of 2 in the last case is written out, even though the same bomb would get it when it is
    /// left out.
    /// </summary>
    [Theory]
    [InlineData("""{"type":1,"color":2}""")]
    [InlineData("""{"type":1,"color":0,"subType":1,"colorGroupId":4}""")]
    [InlineData("""{"type":17,"color":0,"targetColor":3,"targetNum":5}""")]
    [InlineData("""{"type":37,"color":1,"hp":12,"rowSpan":2,"colSpan":3,"direction":2}""")]
    [InlineData("""{"type":2,"color":0,"subType":3,"hp":2}""")]
    public void ALevelKeepsItsPieces(string json)
    {
        Assert.Equal(json, WqJSON.Serialize(new ElementConfig(WqJSON.Deserialize(json, false)!).GetJsonData(), true));
    }

    [Fact]
    public void WhatALevelLeavesOutHasItsUsualValue()
    {
        Assert.Equal(2, new ElementConfig(WqJSON.Deserialize("""{"type":2,"subType":3}""", false)!).hp);
        Assert.Equal(1, new ObstacleConfig(WqJSON.Deserialize("""{"type":1}""", false)!).hp);
    }

    [Fact]
    public void APieceRemembersHowFarDownEachStreamItCame()
    {
        var conf = new CellConfig(WqJSONObject.CreateDict());
        CellModel Cell(int row, int col, CellModel? root) => new(row, col, conf) { posWeight = row, root = root };
        // A stream is named by its root, and a root is its own. That can be set only once the
        // cells exist; stray stays without one.
        var (left, right, stray) = (Cell(8, 0, null), Cell(8, 1, null), Cell(8, 2, null));
        (left.root, right.root) = (left, right);

        var (piece, other, blocker) = (ElementModel.CreateJelly(ElementColor.Red), ElementModel.CreateCupCake(), ElementModel.CreateWaffle(1));
        // For each root the smallest weight is kept: 5 and then 3 on the left, 4 on the right.
        // stray belongs to no stream and is passed over in silence. -1 means the piece was never
        // there.
        piece.UpdateMinPosWeight(Cell(5, 0, left));
        piece.UpdateMinPosWeight(Cell(4, 1, right));
        piece.UpdateMinPosWeight(Cell(3, 0, left));
        piece.UpdateMinPosWeight(stray);
        Assert.Equal((3, 4, -1), (piece.GetMinPosWeight(left), piece.GetMinPosWeight(right), other.GetMinPosWeight(left)));

        piece.SwapMinPosWeights(other);
        Assert.Equal((-1, 3), (piece.GetMinPosWeight(left), other.GetMinPosWeight(left)));
        // Starting afresh in one stream forgets the others: the 3 on the left is gone, and on the
        // right stands the root's own 8.
        other.InitMinPosWeights(right);
        Assert.Equal((-1, 8), (other.GetMinPosWeight(left), other.GetMinPosWeight(right)));
        // A waffle doesn't take part, so even its first cell leaves no trace.
        blocker.UpdateMinPosWeight(left);
        Assert.Equal(-1, blocker.GetMinPosWeight(left));

        Assert.Empty(Errors);
        // Updating with a cell outside all streams is quiet, but asking for one as a root is
        // reported, once.
        Assert.Equal(-1, other.GetMinPosWeight(stray));
        Assert.Single(Errors);
    }
}
