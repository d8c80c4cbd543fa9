/*
 * Builds the views of obstacles, additions, rugs, jam, conveyors, tracks and other things around
 * the pieces. Many go through Inner and Holder, so their view exists even when the template does
 * not. Others place the template's instance directly and return null without it, which their
 * callers have to expect. Where there is no Bind, the method sets the model and applies the mask
 * itself if one is needed.
 */
using WqKit;
using Side = Brisklume.RoadNodeModel.NextRoadNodeDirection;

namespace Brisklume;

// Views of what lies over and under the pieces, beside the board and between its cells.
public static partial class AssetUtility
{
    /// <summary>
    /// The first three put the enum's name into the path, so Pretzel gives
    /// "Level/Obstacles/Pretzel" and renaming a member changes which template is sought. A type not
    /// listed gets no path.
    /// </summary>
    static string? TemplateOf(ObstacleType type) => type switch
    {
        ObstacleType.Pretzel or ObstacleType.Container or ObstacleType.IceBlock => $"Level/Obstacles/{type}",
        ObstacleType.Bubble => GameConfig.GetSpineElementResName(),
        ObstacleType.Chain => "Level/Obstacles/SpineChain",
        _ => null,
    };

    /// <summary>
    /// The mask is only noted on the view by Bind, not applied here.
    /// </summary>
    public static Obstacle CreateObstacle(ObstacleModel model, bool mask = false)
    {
        var inner = Inner(TemplateOf(model.type), model.name);
        return Bind(Holder(model.name, model.position, inner).Add<Obstacle>(), model, mask, inner);
    }

    /// <summary>
    /// Red carpets need a view class of their own, chosen by the model; the template comes from the
    /// model as well.
    /// </summary>
    public static Addition CreateAddition(AdditionModel model, bool mask = false)
    {
        var inner = Inner(model.ResPath, model.name);
        var holder = Holder(model.name, model.position, inner);
        return Bind(model.IsRedCarpet ? holder.Add<RedCarpetAddition>() : holder.Add<Addition>(), model, mask, inner);
    }

    public static OutBubbleNozzle CreateOutBubbleNozzle(OutBubbleNozzleModel model, bool mask)
    {
        var inner = Inner("Level/OutElements/SpineOutBubbleNozzle", "OutBubbleNozzle");
        return Bind(Holder(model.name, model.position, inner).Add<OutBubbleNozzle>(), model, mask, inner);
    }

    /// <summary>A bubble by itself.</summary>
    public static SceneObject? CreateBubble(bool mask)
    {
        // There is no holder and no view, so the instance itself is masked and returned.
        if (Inner(GameConfig.GetSpineElementResName(), "Bubble") is not { } bubble) return null;
        bubble.InitSpineAnim("Bubble", "still", false);
        GridMask.MaskObject(bubble, mask);
        return bubble;
    }

    public static DyeRugView CreateDyeRug(DyeRug model, bool mask)
    {
        var inner = Inner("Level/Additions/SpineAddition", "DyeRug");
        var view = Holder($"DyeRug{model.color}", model.pos, inner).Add<DyeRugView>();
        view.model = model;
        // The mask goes on the holder, after the instance has been put inside.
        GridMask.MaskObject(view.Object, mask);
        return view;
    }

    public static JamView CreateJamView(CellModel cellModel, bool mask)
    {
        var inner = Inner("Level/Additions/SpineJam", "Jam");
        var view = Holder("Jam", cellModel.pos, inner).Add<JamView>();
        view.model = cellModel;
        // Jam without a rug always looks the same. On a rug a number above 0.5 gives Jam_2 and any
        // other Jam_3; without a rug no number is drawn, so Rng.OfLooks stays where it was.
        view.UpdateSkin(!cellModel.HasDyeRug ? "Jam_1" : Rng.OfLooks.NextSingle() > 0.5f ? "Jam_2" : "Jam_3");
        GridMask.MaskObject(view.Object, mask);
        return view;
    }

    /// <summary>A piece of a conveyor belt. A turn to the left is one to the right in a mirror.</summary>
    public static SceneObject? CreateConveyor(string name, GridPosition pos, Vector2 outDirection, bool isCounterClockWiseTurn, bool lowered)
    {
        // One pixel more than a cell of 164, about 1.006, so that neighbouring pieces overlap
        // slightly.
        const float overlap = 165 / 164f;
        if (InstantiatePrefab("Level/Conveyor/" + name) is not { } piece) return null;
        piece.LocalPosition = new(pos.col, pos.row, lowered ? 0.1f : 0);
        // The negative width is the mirror, and it swaps the side on which the piece ends.
        piece.LocalScale = new(isCounterClockWiseTurn ? -overlap : overlap, overlap, 1);
        // Unturned, the piece leads out to the left, and mirrored to the right. That is why the
        // two angles of each direction lie 180 degrees apart: for Left they are 0 and 180.
        piece.LocalAngles = new(0, 0, DirectionUtil.v2ToDir(outDirection) switch
        {
            Direction.Up => isCounterClockWiseTurn ? 90 : -90,
            Direction.Left => isCounterClockWiseTurn ? 180 : 0,
            Direction.Right => isCounterClockWiseTurn ? 0 : 180,
            Direction.Down => isCounterClockWiseTurn ? -90 : 90,
            _ => 0,
        });
        GridMask.MaskObject(piece, true);
        return piece;
    }

    /// <summary>Tracks are drawn from left to right, and from the left down.</summary>
    public static RoadNodeView CreateRoadNodeView(RoadNodeModel model)
    {
        // The sides are joined as flags, so the direction of travel makes no difference: from Down
        // to Left and from Left to Down both give the turn at 90 degrees. A single side counts as
        // a straight track, and any other combination has no template.
        var (name, turn) = (model.entrySide | model.exitSide) switch
        {
            Side.Up or Side.Down or Side.Up | Side.Down => ("RoadNodeNormal", 90),
            Side.Left or Side.Right or Side.Left | Side.Right => ("RoadNodeNormal", 0),
            Side.Up | Side.Left => ("RoadNodeTurn", 0),
            Side.Down | Side.Left => ("RoadNodeTurn", 90),
            Side.Up | Side.Right => ("RoadNodeTurn", 270),
            Side.Down | Side.Right => ("RoadNodeTurn", 180),
            _ => ("", 0),
        };
        // The fairy's road has no rails.
        var inner = name == "" ? null : InstantiatePrefab("Level/TrainTracks/" + name);
        if (inner != null) inner.LocalAngles = new(0, 0, turn);
        // Made even without rails, so that each node has a view with its model.
        var view = Holder(model.name, model.position, inner).Add<RoadNodeView>();
        view.model = model;
        GridMask.MaskObject(view.Object, true);
        return view;
    }

    public static PortalView? CreatePortal(CellModel model)
    {
        if (InstantiatePrefab("Level/OutElements/Teleporters") is not { } portal) return null;
        // The name has the row first, while the position below has the column first.
        portal.Name = $"Portal.{model.row}_{model.col}";
        portal.LocalPosition = new(model.col, model.row, 0);
        portal.LocalScale = new(CellScale, CellScale, 0);
        var view = portal.Add<PortalView>();
        view.model = model;
        return view;
    }

    public static SceneObject? CreateExit(CellModel model)
    {
        if (InstantiatePrefab("Level/OutElements/ArrowDown") is not { } arrow) return null;
        arrow.Name = $"Exit.{model.row}_{model.col}";
        arrow.LocalPosition = new(model.col, model.row, 0);
        // An arrow without a skeleton is still returned, just not animated.
        arrow.Get<Skeleton>()?.Play("still", loop: true);
        return arrow;
    }

    public static CurtainView? CreateCurtain(CurtainModel model)
    {
        // The view has to be part of the template already; it is not added here.
        if (InstantiatePrefab("Level/Elements/SpineCurtain") is not { } curtain || curtain.Get<CurtainView>() is not { } view) return null;
        curtain.Name = "Curtain";
        curtain.LocalPosition = new(model.col, model.row, 0);
        view.pooledObj = curtain;
        view.model = model;
        return view;
    }

    public static SceneObject? CreateCollection(string name)
    {
        // Name and position are left as they come, so the caller has to place it.
        var collection = InstantiatePrefab("Level/" + name);
        if (collection != null) GridMask.MaskObject(collection, true);
        return collection;
    }

    public static ChainView? CreateChain(ChainController.Part part, Vector3 at)
    {
        // The position comes ready from the caller instead of from a cell, and the scale is reset
        // to one rather than CellScale.
        if (InstantiatePrefab("Level/Obstacles/Chain")?.Get<ChainView>() is not { } view) return null;
        (view.Object.LocalPosition, view.Object.LocalScale) = (at, Vector3.One);
        view.Init(part.color, part.isTurned, part.isLink);
        return view;
    }

    public static SceneObject CreateButtonLine() => Wrapped("ButtonLine", "Level/Elements/SpineButtonLine");
    public static SceneObject CreateLightRoad() => Wrapped("LightRoad", "Level/Road/LightRoad");

    public static SceneObject CreateSelectAnim()
    {
        var made = Wrapped("SelectAnim", "Level/Grid/SpineSelect");
        // The holder was new, so its first child is the instance; without a template there is none
        // to scale.
        if (made.Children.Count > 0) made.Children[0].LocalScale = new(CellScale);
        return made;
    }

    /// <summary>
    /// Returns an object in any case, empty if the template is missing, so callers need no check
    /// for null.
    /// </summary>
    static SceneObject Wrapped(string name, string path)
    {
        var holder = new SceneObject(name);
        InstantiatePrefab(path)?.SetParent(holder, keepWorld: false);
        return holder;
    }
}
