/*
 * Checks that each kind of piece has one shared prototype and that colours are drawn by the
 * weights of a level. GetSharedPrototype hands out the instances, InitAllSpecialTypes then works
 * out which variants a colourless kind stands for, and GetSpawnablePrototypes reads them back, so
 * they are called in that order. The weight tests parse small JSON configs, build the models from
 * them and compare sums, drawn colours and the JSON written back.
 */
using Brisklume;
using WqKit;

namespace BoardTests;

public class PrototypeTests : StageTest
{
    readonly ElementPrototypeHelper _prototypes = new();

    [Fact]
    public void EachKindIsThereOnce()
    {
        // The last two arguments are subType and hp, while ElementConfig takes hp first, so (0, 1)
        // and (1, 0) name the same kind.
        var red = _prototypes.GetSharedPrototype(ElementType.Jelly, ElementColor.Red, 0, 1);
        Assert.Same(red, _prototypes.GetSharedPrototype(new ElementConfig(ElementType.Jelly, ElementColor.Red, 1, 0)));
        Assert.NotSame(red, _prototypes.GetSharedPrototype(ElementType.Jelly, ElementColor.Red, 0, 2));
    }

    [Fact]
    public void AKindWithoutColorStandsForAllColorsOfTheLevel()
    {
        var jelly = _prototypes.GetSharedPrototype(ElementType.Jelly, ElementColor.None, 0, 1);
        var waffle = _prototypes.GetSharedPrototype(ElementType.Waffle, ElementColor.None, 0, 3);
        _prototypes.InitAllSpecialTypes([ElementColor.Green, ElementColor.Red]);

        // Variants keep the order of the colours passed in. A kind without variants, like the
        // waffle, gives null instead of an empty list.
        var variants = _prototypes.GetSpawnablePrototypes(jelly)!;
        Assert.Equal([ElementColor.Green, ElementColor.Red], variants.Select(v => v.Color));
        Assert.All(variants, v => Assert.Same(jelly, v.CountedEp));
        Assert.False(waffle.IsNotSpawnable);
        Assert.Null(_prototypes.GetSpawnablePrototypes(waffle));
        Assert.Empty(Errors);
    }

    [Fact]
    public void WithoutColorsNothingStandsForAJelly()
    {
        var jelly = _prototypes.GetSharedPrototype(ElementType.Jelly, ElementColor.None, 0, 1);
        _prototypes.InitAllSpecialTypes([]);
        Assert.Empty(_prototypes.GetSpawnablePrototypes(jelly)!);
        Assert.Equal(["None valid ep found"], Errors);
    }

    [Fact]
    public void NotesAreToldByTheirColorAndCountTogether()
    {
        // The number of the colour turns into the subType: Blue is 2, so the note has subType 2
        // and no colour.
        var second = _prototypes.GetSharedPrototype(ElementType.MusicNote, ElementColor.Blue, 0, 1);
        Assert.Equal((ElementColor.None, 2), (second.Color, second.SubType));

        // Tougher ones bring the plain ones along.
        var tough = _prototypes.GetSharedPrototype(ElementType.MusicNote, ElementColor.None, 0, 2);
        _prototypes.InitAllSpecialTypes([]);
        Assert.Equal([1, 2, 3], _prototypes.GetSpawnablePrototypes(second.CountedEp!)!.Select(v => v.SubType));
        Assert.All(_prototypes.GetSpawnablePrototypes(tough)!, v => Assert.Equal(2, v.Hp));
        Assert.Empty(Errors);
    }

    [Fact]
    public void WeightsAddUpForEachColor()
    {
        // Red adds up to 500 + 300 = 800. Blue keeps its entry of 0 but is no shared color, and
        // type 3 has no color to add to.
        var conf = new WeightedItemsConfig(WqJSON.Deserialize("""
            [{"element":{"type":1,"color":1},"weight":500},{"element":{"type":1,"color":2},"weight":0},{"element":{"type":38,"color":1},"weight":300},
            {"element":{"type":3},"weight":50}]
            """, false));
        var items = new WeightedItems();
        items.InitElemWeights(conf.weights, _prototypes);

        Assert.Equal([ElementColor.Red], items.SharedColors);
        Assert.Equal(new() { [ElementColor.Red] = 800, [ElementColor.Blue] = 0 }, items.GetJellyColorWeights());
        var pairs = items.GetJellyColorWeightsWithMarkedJelly();
        // 300 of the 800 for red are marked, so about 300 of 800 draws should be; the range leaves
        // room for chance.
        Assert.InRange(Enumerable.Range(0, 800).Count(_ => pairs[ElementColor.Red].RandomMarked()), 250, 350);
        Assert.False(pairs[ElementColor.Blue].RandomMarked());
        // The entry with weight 0 is not written back.
        Assert.Equal([500, 300, 50], conf.GetJsonData().list!.Select(item => item!["weight"]!.i));
    }

    [Fact]
    public void ALevelWithoutWeightsHasSixColorsAndOneWithNoneHasNone()
    {
        // No config at all means the default colors, while an empty list is taken at its word.
        Assert.Equal(6, new WeightedItemsConfig(null).weights.Count(w => w is { element.type: ElementType.Jelly, weight: 1000 }));
        Assert.Empty(new WeightedItemsConfig(WqJSONObject.CreateList()).weights);
    }

    [Fact]
    public void OlderLevelsWeighTheColorsThemselves()
    {
        // The place in the list is the colour's number less one: the 7 at index 1 belongs to Blue,
        // which is 2.
        var json = """{"colorWeight":[0,7,0,0,0,0,0,0,0,0,0],"dropController":[{"type":6,"maxIn":2}]}""";
        var conf = new LevelGenerateWeightConfig(WqJSON.Deserialize(json, false)!);
        Assert.Equal(json, WqJSON.Serialize(conf.GetJsonData(), true));
        Assert.All(Enumerable.Range(0, 50), _ => Assert.Equal(ElementColor.Blue, new LevelGenerateWeightModel(conf).CreateRandomColor()));
        Assert.Equal(11, Enumerable.Range(0, 500).Select(_ => new LevelGenerateWeightModel(null).CreateRandomColor()).Distinct().Count());

        // Twelve weights are one more than there are colors. The single error also shows that the
        // configs above were read without one.
        _ = new LevelGenerateWeightConfig(WqJSON.Deserialize("""{"colorWeight":[1,1,1,1,1,1,1,1,1,1,1,1]}""", false)!);
        Assert.Single(Errors);
    }
}
