using WqKit;

namespace Brisklume;

/// <summary>The kinds of pieces that the generators of one level make, each once.</summary>
public sealed class ElementPrototypeHelper
{
    readonly List<ElementPrototype> singletonEelementPrototypes = [];

    /// <summary>What can't be made itself, with its variants.</summary>
    readonly OrderedDictionary<ElementPrototype, List<ElementPrototype>> _nonSpawnableTypes = [];

    public IReadOnlyList<ElementPrototype> SharedPrototypes => singletonEelementPrototypes;

    public ElementPrototype GetSharedPrototype(ElementConfig conf) => GetSharedPrototype(conf.type, conf.color, conf.subType, conf.hp);

    public ElementPrototype GetSharedPrototype(ElementType type, ElementColor color, int subType, int hp)
    {
        // Levels may tell which note it is by its colour.
        if (type == ElementType.MusicNote && subType == 0) (subType, color) = ((int)color, ElementColor.None);
        var shared = singletonEelementPrototypes.Find(p => p.DeepMatches(type, color, subType, hp));
        if (shared == null) singletonEelementPrototypes.Add(shared = new(type, color, subType, hp));

        if (shared.IsNotSpawnable) _nonSpawnableTypes.TryAdd(shared, []);
        else if (type == ElementType.MusicNote) GetSharedPrototype(type, ElementColor.None, 0, 1);
        return shared;
    }

    /// <summary>The variants of a general kind; none for one that can be made itself.</summary>
    public List<ElementPrototype>? GetSpawnablePrototypes(ElementPrototype prototype) => _nonSpawnableTypes.GetValueOrDefault(prototype);

    /// <summary>Any variant of a general kind, or none when it has none; another kind is what it is.</summary>
    public ElementPrototype? AnyVariant(ElementPrototype prototype)
    {
        if (!prototype.IsNotSpawnable) return prototype;
        return GetSpawnablePrototypes(prototype) is { Count: > 0 } variants ? variants[Rng.Range(0, variants.Count)] : null;
    }

    /// <summary>Finds the variants, once all generators have asked for their kinds.</summary>
    public void InitAllSpecialTypes(IReadOnlyList<ElementColor> colors)
    {
        // Variants can bring further general kinds along.
        for (var i = 0; i < _nonSpawnableTypes.Count; i++)
        {
            var (general, variants) = _nonSpawnableTypes.GetAt(i);
            variants.AddRange(general.Type == ElementType.MusicNote
                ? new[] { MusicNoteType.SixteenthNote, MusicNoteType.EighthNote, MusicNoteType.GClef }
                    .Select(note => GetSharedPrototype(general.Type, general.Color, (int)note, general.Hp))
                : colors.Select(color => GetSharedPrototype(general.Type, color, general.SubType, general.Hp)));
            if (variants.Count == 0) WqDebug.LogError("None valid ep found");
            foreach (var variant in variants)
            {
                if (variant.CountedEp != null) WqDebug.LogError("seriously? countedEp");
                variant.CountedEp = general;
            }
        }
    }
}
