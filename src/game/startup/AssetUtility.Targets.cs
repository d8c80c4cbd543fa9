/*
 * Makes the objects that show progress towards a level's targets. For a flying one,
 * CreateFlyingTargetByTargetModel picks by type and subtype, and for most elements FlyingElement
 * first builds a fresh model, from which the object is then made. For the bar, CreateTargetSpine
 * turns a TargetType into a prefab path by way of TargetSpines. The two use different enums, so a
 * new kind of target may need an entry in both.
 */
using WqKit;

namespace Brisklume;

// What is collected, as it flies to the bar, and the targets in the bar.
public static partial class AssetUtility
{
    /// <summary>One collected target by itself; none for those that don't fly.</summary>
    /// <param name="originalElem">What was collected, if it was a piece.</param>
    public static SceneObject? CreateFlyingTargetByTargetModel(TargetModel target, ElementModel? originalElem)
    {
        switch (target.type)
        {
            // The well shows a note instead of itself. FlyingElement has no case for it, so
            // without this line it would end in the default.
            case ItemType.Element when target.subType == (int)ElementType.EndlessWell: return InstantiatePrefab("Level/Elements/MusicNote");
            case ItemType.Element when FlyingElement(target, originalElem) is { } element:
                // Has to come before CreateElement, so that the object is made from a model whose
                // progress is already full.
                element.progress?.FullProgressValue();
                return CreateElement(element).Object;
            case ItemType.Obstacle when target.subType == (int)ObstacleType.Pretzel: return CreateObstacle(ObstacleModel.CreatePretzel()).Object;
            case ItemType.Addition when (AdditionType)target.subType is AdditionType.Tiles or AdditionType.RedCarpet:
                var layer = CreateAddition(AdditionModel.Factory.Create((AdditionType)target.subType, 1)!).Object;
                if (InstantiatePrefab("Effects/Particle/target/target_flying2") is { } trail)
                {
                    // The trail may come from a pool with the pose of its last use, so it is set
                    // back to sit exactly on its new parent. If there is no trail, the layer flies
                    // without one.
                    trail.SetParent(layer, keepWorld: false);
                    (trail.LocalPosition, trail.LocalRotation, trail.LocalScale) = (Vector3.Zero, Quaternion.Identity, Vector3.One);
                }
                return layer;
            // Also reached by elements for which FlyingElement gives null, since the guard above
            // then fails.
            default: return null;
        }
    }

    /// <summary>
    /// The collected piece matters only where its look can differ from the target's. Without one,
    /// subtype falls back to 0, colour to the target's and direction to None: a Clock collected
    /// with subtype 2 flies as 2, one without a piece as 0.
    /// </summary>
    static ElementModel? FlyingElement(TargetModel target, ElementModel? collected) => (ElementType)target.subType switch
    {
        ElementType.Jelly => ElementModel.CreateJelly(target.color),
        ElementType.MarkedJelly => ElementModel.CreateMarkedJelly(target.color),
        ElementType.FlyMob => ElementModel.CreateFlyMob(target.color),
        ElementType.CupCake => ElementModel.CreateCupCake(),
        ElementType.Waffle => ElementModel.CreateWaffle(1),
        ElementType.Button => ElementModel.CreateButtonElement(1, collected?.subType ?? 0),
        ElementType.Alternater => ElementModel.CreateAlternater(1),
        ElementType.FireWork => ElementModel.CreateFireWork(0),
        ElementType.MusicNote => new(ElementType.MusicNote, collected?.subType ?? 0),
        ElementType.CuckooClock or ElementType.Door or ElementType.Statue or ElementType.Telephone or ElementType.TrainCarriage => new((ElementType)target.subType),
        ElementType.Table or ElementType.Lamp => new((ElementType)target.subType, hp: 0),
        ElementType.Climber => new(ElementType.Climber, color: collected?.color ?? target.color),
        ElementType.Clock => new(ElementType.Clock, collected?.subType ?? 0, collected?.color ?? target.color),
        ElementType.Umbrella => new(ElementType.Umbrella, collected?.subType ?? 0) { hp = 0 },
        ElementType.Lawnmower => new(ElementType.Lawnmower, color: collected?.color ?? target.color, direction: collected?.direction ?? Direction.None),
        _ => null,
    };

    /// <summary>
    /// The ending of a prefab's path: Mice gives "Level/Require/require_mice". A type that isn't
    /// listed gets "require_element" with no complaint. Mind that EndlessWall, not MusicNote, leads
    /// to "musicNote".
    /// </summary>
    static readonly Dictionary<TargetType, string> TargetSpines = new()
    {
        [TargetType.Waffle] = "waffle", [TargetType.Mice] = "mice", [TargetType.Envelope] = "envelope", [TargetType.Antique] = "antique",
        [TargetType.EndlessWall] = "musicNote", [TargetType.Button] = "button", [TargetType.MusicNote] = "Chandelier", [TargetType.Clock] = "clock",
        [TargetType.Umbrella] = "umbrella", [TargetType.Table] = "table", [TargetType.Door] = "door", [TargetType.Statue] = "statue",
        [TargetType.Lamp] = "lamp", [TargetType.Telephone] = "telephone", [TargetType.CuckooClock] = "cuckooClock",
        [TargetType.MarkedJelly] = "MarkedElement", [TargetType.TrainCarriage] = "train",
    };

    /// <summary>A target in the bar that moves when something arrives.</summary>
    public static SceneObject? CreateTargetSpine(TargetType type) => InstantiatePrefab("Level/Require/require_" + TargetSpines.GetValueOrDefault(type, "element"));
}
