namespace Stage;

/// <summary>A motion of one kind of skeleton. Keys stand in the order of their times, which are seconds.</summary>
public sealed class SkeletonAnimation
{
    /// <summary>A value, and how it is reached from the key before; null: evenly.</summary>
    public readonly record struct Key(float Time, float Value, Ease? Ease = null);

    /// <summary>From this time on a slot shows another look; -1 for none.</summary>
    public readonly record struct LookKey(float Time, int Slot, int Look);

    /// <summary>From this time on the slots are drawn in this order.</summary>
    public readonly record struct OrderKey(float Time, int[] Order);

    /// <summary>A moment that code is told of.</summary>
    public readonly record struct Cue(float Time, string Name);

    /// <summary>The course of one number of <see cref="SkeletonData.Rest"/>. It has at least one key.</summary>
    public readonly record struct Timeline(int Number, Key[] Keys)
    {
        public float At(float time)
        {
            var keys = Keys;
            var next = 0;
            while (next < keys.Length && keys[next].Time <= time) next++;
            if (next == 0) return keys[0].Value;
            ref readonly var from = ref keys[next - 1];
            if (next == keys.Length) return from.Value;
            ref readonly var to = ref keys[next];
            var t = (time - from.Time) / (to.Time - from.Time);
            return from.Value + (to.Value - from.Value) * (to.Ease?.At(t) ?? t);
        }
    }

    public required float Length { get; init; }

    public Timeline[] Timelines { get; init; } = [];
    public LookKey[] Looks { get; init; } = [];
    public OrderKey[] Orders { get; init; } = [];
    public Cue[] Cues { get; init; } = [];
}
