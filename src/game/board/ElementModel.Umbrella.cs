namespace Brisklume;

// An umbrella opens once it has got each of its colours.
public sealed partial class ElementModel
{
    /// <summary>Of an umbrella alone.</summary>
    public HashSet<ElementColor> umbrellaColorsToGet { get; private set; }

    /// <summary>In the order in which they came. Of an umbrella alone.</summary>
    public List<ElementColor> umbrellaColorsGot { get; private set; }

    /// <summary>How many of them can be seen already.</summary>
    public int umbrellaColorsNum;

    void InitUmbrella()
    {
        umbrellaColorsToGet = [ElementColor.Red, ElementColor.Blue, ElementColor.Yellow, ElementColor.Green];
        umbrellaColorsToGet.UnionWith(subType switch
        {
            0 => [ElementColor.Purple],
            1 => [ElementColor.Brown],
            2 => [ElementColor.Brown, ElementColor.Purple],
            3 => [ElementColor.Brown, ElementColor.Pink],
            4 => [ElementColor.Purple, ElementColor.Brown, ElementColor.Pink],
            _ => Array.Empty<ElementColor>(),
        });
        umbrellaColorsGot = [];
        _hp = lastHp = umbrellaColorsToGet.Count;
    }
}
