using WqKit;

namespace Brisklume;

/// <summary>Chooses the board for each attempt at a level. Attempts fall into stretches, each with a deck of boards that is dealt before any comes again.</summary>
public sealed class DiffController
{
    /// <summary>For the makers: always this one. -1 for none.</summary>
    public int debugSeed = -1;

    readonly Dictionary<int, LevelDiffInfo> _levels = [];

    /// <param name="diff">"3:11,12;21,22": the first two attempts have one of 11 and 12, all others one of 21 and 22.</param>
    public int GetLevelSeed(int level, int attempt, string diff)
    {
        if (debugSeed >= 0) return debugSeed;
        if (!_levels.TryGetValue(level, out var info)) _levels[level] = info = new(diff);
        return info.Deal(attempt);
    }

    sealed class LevelDiffInfo
    {
        readonly List<(int end, int[] seeds)> _segments = [];
        int _segment = -1, _next;

        public LevelDiffInfo(string diff)
        {
            foreach (var part in diff.Split(';', StringSplitOptions.RemoveEmptyEntries))
            {
                var colon = part.IndexOf(':');
                var end = colon >= 0 && int.TryParse(part[..colon], out var bound) ? bound : int.MaxValue;
                int[] seeds = [.. part[(colon + 1)..].Split(',').Select(static s => int.TryParse(s, out var seed) ? seed : -1).Where(static s => s >= 0)];
                if (seeds.Length > 0) _segments.Add((end, seeds));
            }
        }

        public int Deal(int attempt)
        {
            if (_segments.Count == 0) return 0;
            var segment = _segments.FindIndex(s => s.end > attempt);
            if (segment < 0) segment = _segments.Count - 1;
            var seeds = _segments[segment].seeds;
            if (segment != _segment || _next == seeds.Length)
            {
                (_segment, _next) = (segment, 0);
                seeds.RandomShuffle();
            }
            return seeds[_next++];
        }
    }
}
