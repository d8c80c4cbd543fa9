namespace Brisklume;

static class PrototypeVariants
{
    /// <summary>One of the pieces that a general kind stands for; any other kind is what it is.</summary>
    public static ElementPrototype? AnyVariant(this ElementPrototypeHelper prototypes, ElementPrototype prototype) =>
        !prototype.IsNotSpawnable ? prototype : prototypes.GetSpawnablePrototypes(prototype) is { Count: > 0 } variants ? variants[Rng.Range(0, variants.Count)] : null;
}
