namespace Brisklume;

/// <summary>It counts the eggs in the basket.</summary>
public sealed class EasterDayActivityEntry : MapFindsEntry
{
    protected override int Found => ActivityManager.Find<EasterDayActivityController>()?.CountedEggs ?? 0;
}
