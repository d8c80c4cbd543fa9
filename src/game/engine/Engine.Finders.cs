/*
 * Fills one list of finders for fish and one for fireworks from the level's modes, its collect
 * targets and its fish options. InitAllTargetFinders drives it: it empties both lists, lets the
 * helpers append to them, then sorts each by falling priority. The helpers share nothing but these
 * two fields, and the order in which they append matters only between finders of equal priority.
 * The level must be set before, and the grid too where popcorn buckets are looked for.
 */
namespace Brisklume;

// Where fish and fireworks fly to is decided by two lists of finders that follow from what the level is about.
public sealed partial class Engine
{
    List<TargetFinder> _sharedFishFinders = [], _sharedFireWorkFinders = [];

    /// <summary>To call once the board in play is known.</summary>
    public void InitAllTargetFinders()
    {
        // Starting from new lists keeps a second call from stacking finders on those of the level
        // before.
        _sharedFishFinders = [];
        _sharedFireWorkFinders = [];
        InitDefaultTargetFinders();
        InitTargetFindersByMode();
        CheckAndInitForcedTargetFinders();
        // Equal ones keep their order.
        _sharedFishFinders = [.. _sharedFishFinders.OrderByDescending(static finder => finder.Priority)];
        _sharedFireWorkFinders = [.. _sharedFireWorkFinders.OrderByDescending(static finder => finder.Priority)];
    }

    /// <summary>
    /// Only fish get this one; the fireworks list has its own unconditional entry, the lawnmower
    /// finder.
    /// </summary>
    void InitDefaultTargetFinders() => _sharedFishFinders.Add(new DefaultTargetFinder());

    void InitTargetFindersByMode()
    {
        // The checks are independent, not exclusive: a level with both CollectItems and FindMice
        // gets the finders of both.
        var mode = _level.mode;
        if (mode.HasType(LevelModeType.CollectItems)) InitFindersForCollectTargetMode();
        if (mode.HasType(LevelModeType.SprawlJam)) _sharedFishFinders.Add(new SprawlJamFinder());
        if (mode.HasType(LevelModeType.FindEnvelope)) _sharedFireWorkFinders.Add(new EnvelopeFinder());
        if (mode.HasType(LevelModeType.FindAntique)) _sharedFireWorkFinders.Add(new BearFinder());
        if (mode.HasType(LevelModeType.FindMice))
            _sharedFireWorkFinders.Add(new CertainItemsFinder(eType: ElementType.MiceBox, cType: CollectionType.Mice) { Priority = TargetFinder.FIND_TOYS });
        if (mode.HasType(LevelModeType.ExitMusicNote)) InitFindersForExitMusicNoteMode();
        if (mode.HasType(LevelModeType.ReachLollipop))
            _sharedFishFinders.Add(new CertainItemsFinder(aType: AdditionType.Cloud) { Priority = TargetFinder.REACH_LOLLIPOP });
        if (mode.HasType(LevelModeType.DoorAndKey)) _sharedFireWorkFinders.Add(new DoorKeyFinder());
        if (mode.HasType(LevelModeType.CollectCuckooClock)) _sharedFireWorkFinders.Add(new CuckooClockFinder(_level));
        if (mode.HasType(LevelModeType.RedCarpet)) _sharedFireWorkFinders.Add(new RedCarpetRollsFinder());
        if (mode.HasType(LevelModeType.ToyTrain)) _sharedFireWorkFinders.Add(new TrainTicketFinder());
        _sharedFireWorkFinders.Add(new LawnmowerJellyFinder());
    }

    /// <summary>One finder for each kind of target, however many such targets there are.</summary>
    void InitFindersForCollectTargetMode()
    {
        // False as well when the level has no fish options at all.
        var isDynamic = _level.fishTargetModel is { priorityBasedOnRemainNum: true };
        var (obstacles, additions, elements) = (false, false, false);
        foreach (var target in _level.targets)
            switch (target.type)
            {
                // The flag sits in the guard, so a second obstacle target matches no case and is
                // passed over. Two obstacle targets and one addition give two finders per list,
                // not three.
                case ItemType.Obstacle when !obstacles:
                    obstacles = true;
                    AddToBoth(() => new CollectObstacleFinder(_level, isDynamic));
                    break;
                case ItemType.Addition when !additions:
                    additions = true;
                    AddToBoth(() => new CollectAdditionFinder(_level, isDynamic));
                    break;
                case ItemType.Element:
                    var type = (ElementType)target.subType;
                    // A type that can't be collected leaves the flag unset, so a later element
                    // target can still bring the finder in.
                    if (!elements && !CollectElementFinder.nonCollectableElements.Contains(type))
                    {
                        elements = true;
                        AddToBoth(() => new CollectElementFinder(_level, isDynamic));
                    }
                    // Stands outside the check above, so a purple jelly counts even if another
                    // element came first. The colour applies to both jelly types, as "or" joins
                    // only the patterns.
                    if (target.color == ElementColor.Purple && type is ElementType.Jelly or ElementType.MarkedJelly && HasPopcornBucket())
                        _sharedFireWorkFinders.Add(new PopcornBucketFinder());
                    break;
            }

        // Takes a factory rather than a finder, so that each list gets an instance of its own.
        void AddToBoth(Func<TargetFinder> make)
        {
            _sharedFishFinders.Add(make());
            _sharedFireWorkFinders.Add(make());
        }
    }

    /// <summary>
    /// Relies on null for no match; an empty list would count as a bucket found.
    /// </summary>
    bool HasPopcornBucket() => GetActiveCells(grid, ElementType.PopcornBucket, ElementColor.None, false, 1) != null;

    /// <summary>First comes what lies over a note, then what is on its way.</summary>
    void InitFindersForExitMusicNoteMode()
    {
        // This one instance goes into both lists, unlike ExitMusicNoteFinder, which is made anew
        // for each.
        var overNotes = new CertainItemsFinder(
            [.. Enum.GetValues<ObstacleType>().Where(static type => type != ObstacleType.None)], [ElementType.MusicNote], null, null)
        {
            Priority = TargetFinder.OBSTALCES_OVER_MUSICNOTE,
        };
        _sharedFishFinders.AddRange([overNotes, new ExitMusicNoteFinder()]);
        _sharedFireWorkFinders.AddRange([overNotes, new ExitMusicNoteFinder()]);
    }

    /// <summary>
    /// Affects fish only. If both an element and an obstacle are forced, they have equal priority
    /// and the element stays ahead, being added first.
    /// </summary>
    void CheckAndInitForcedTargetFinders()
    {
        if (_level.fishTargetModel is not { } options) return;
        if (options.forcedElement != ElementType.None)
            _sharedFishFinders.Add(new CertainItemsFinder(eType: options.forcedElement) { Priority = TargetFinder.FORCED_TARGET });
        if (options.forcedObstacle != ObstacleType.None)
            _sharedFishFinders.Add(new CertainItemsFinder(oType: options.forcedObstacle) { Priority = TargetFinder.FORCED_TARGET });
    }
}
