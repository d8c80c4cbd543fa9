using System.Runtime.CompilerServices;

namespace Stage;

/// <summary>
/// Whatever can be destroyed while others still hold on to it: scene objects and components.
/// A destroyed one equals null, so every kept reference can be tested with <c>== null</c>.
/// <c>?.</c> and <c>is null</c> see only the reference: write <c>x.Alive()?.Do()</c>.
/// </summary>
public abstract class StageObject
{
    static int _lastId;

    /// <summary>Unique for the run, never reused.</summary>
    public int Id { get; } = ++_lastId;

    public bool Destroyed { get; private protected set; }

    /// <summary>Its end has begun, and nothing brings it back to life.</summary>
    internal bool Ending { get; private protected set; }

    /// <summary>While a tree is being copied: the copy of this one.</summary>
    internal StageObject? Twin;

    public static bool operator ==(StageObject? a, StageObject? b) =>
        ReferenceEquals(a, b) || (a is null or { Destroyed: true } && b is null or { Destroyed: true });

    public static bool operator !=(StageObject? a, StageObject? b) => !(a == b);

    public override bool Equals(object? other) => ReferenceEquals(this, other);
    public override int GetHashCode() => Id;
}

public static class StageObjectExtensions
{
    /// <summary>The object itself, or null when it was destroyed: for use with <c>?.</c> and <c>??</c>.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static T? Alive<T>(this T? x) where T : StageObject => x is { Destroyed: false } ? x : null;
}
