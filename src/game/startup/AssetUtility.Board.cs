/*
 * Builds the views of the pieces on the board from a table that gives each listed type its
 * template. CreateElement goes one of two ways: an instance that brings its own view is placed at
 * the cell itself, while any other is put by Inner and Holder inside a new object that gets the
 * view. Bind then ties view, model and instance together. Some types need a last touch after that,
 * such as the sparks of a bomb or the size of a book. Inner, Holder and Bind also serve the views
 * of the other layers.
 */
using WqKit;

namespace Brisklume;

// Views of what lies on the board: a template's instance, inside an object of its own at the cell, which has the view.
public static partial class AssetUtility
{
    /// <summary>Templates of the board are drawn for cells of 164 pixels, but for those with a view of their own.</summary>
    const float CellScale = 0.61f;

    /// <summary>The template of a piece. Those with a view of their own need no object around them.</summary>
    readonly record struct PieceTemplate(string? Path = null, float Scale = CellScale, float At = 0, Func<SceneObject, Element?>? OwnView = null);

    /// <summary>
    /// Has to stay above PieceTemplates, because static fields are filled in the order of the text.
    /// Below it, the entries would copy an empty struct with no path and a scale of 0.
    /// </summary>
    static readonly PieceTemplate Shared = new(GameConfig.GetSpineElementResName());

    /// <summary>
    /// The shift goes to both axes: At("SpineTreasure", at: 1) gives "Level/Elements/SpineTreasure"
    /// at scale 0.61, moved by (1, 1) from its cell.
    /// </summary>
    static PieceTemplate At(string name, float scale = CellScale, float at = 0) => new("Level/Elements/" + name, scale, at);
    /// <summary>
    /// Path stays null, since CreateElement takes the path of these types from the model.
    /// </summary>
    static PieceTemplate Own<T>() where T : Element => new(OwnView: static o => o.Get<T>());

    /// <summary>
    /// A type without an entry gets the struct's zeroed default, in which even the scale is 0 and
    /// not CellScale. A new type therefore needs a line here.
    /// </summary>
    static readonly Dictionary<ElementType, PieceTemplate> PieceTemplates = new()
    {
        [ElementType.Jelly] = At("SpineBrick"),
        [ElementType.Bomb] = At("SpineNewBomb"),

        [ElementType.CupCake] = Shared,
        [ElementType.HoneyJar] = Shared,
        [ElementType.AddStep] = Shared,
        [ElementType.ColorCopier] = Shared,
        [ElementType.Climber] = Shared,
        [ElementType.Alternater] = At("SpineSafe"),
        [ElementType.Mushroom] = Shared,
        [ElementType.Gift] = Shared,
        [ElementType.Fish] = Shared,
        [ElementType.WaterPot] = At("SpineElements", 0.4f),

        [ElementType.Waffle] = At("SpineWaffle"),
        [ElementType.Treasure] = At("SpineTreasure", at: 1),
        [ElementType.MusicNote] = At("SpineChandelier"),
        [ElementType.JamJar] = At("JamJar"),
        [ElementType.PopcornBucket] = At("PopcornBucket"),
        [ElementType.BubbleNozzle] = At("SpineBubbleNozzle"),
        [ElementType.CottonCandy] = At("SpineCottonCandy"),
        [ElementType.CottonCandyCreator] = At("CottonCandyCreator"),
        [ElementType.Lock] = At("SpineLock"),
        [ElementType.PowerSupply] = At("PowerSupply"),
        [ElementType.Lampe] = At("Lampe"),
        [ElementType.Book] = At("Book"),
        [ElementType.AntiqueBox] = At("SpineAntique"),
        [ElementType.Stone] = At("SpineStone"),
        [ElementType.EndlessWell] = At("EndlessWell"),
        [ElementType.MiceBox] = At("SpineMiceBox"),
        [ElementType.Clock] = At("SpineAlarmClock"),
        [ElementType.FireWork] = At("SpineCandle"),
        [ElementType.FlyMob] = At("SpineFlyMob"),
        [ElementType.Fairy] = At("SpineFairy"),
        [ElementType.Lollipop] = At("SpineLollipop"),
        [ElementType.FairyDestination] = At("SpineFairyDestination"),

        [ElementType.Button] = Own<ElementButton>(),
        [ElementType.Umbrella] = Own<ElementUmbrellaView>(),
        [ElementType.Table] = Own<ElementTable>(),
        [ElementType.Lamp] = Own<ElementLamp>(),
        [ElementType.CuckooClock] = Own<ElementCuckooClock>(),
        [ElementType.Door] = Own<ElementDoor>(),
        [ElementType.Key] = Own<ElementKey>(),
        [ElementType.Statue] = Own<ElementStatue>(),
        [ElementType.Telephone] = Own<ElementTelephone>(),
        [ElementType.Lawnmower] = Own<ElementLawnmower>(),
        [ElementType.MarkedJelly] = Own<ElementMarkedJelly>(),
        [ElementType.RedCarpetRolls] = Own<ElementRedCarpetRolls>(),
        [ElementType.TrainTicket] = Own<ElementTrainTicket>(),
        [ElementType.TrainCarriage] = Own<ElementTrainCarriage>(),
        [ElementType.TrainStation] = Own<ElementTrainStation>(),
    };

    /// <param name="mask">Hidden where the board ends.</param>
    public static Element CreateElement(ElementModel model, bool mask = false)
    {
        // The instance must exist and carry the expected view for the short way; if either is
        // missing, the general way below takes over.
        var template = PieceTemplates.GetValueOrDefault(model.type);
        if (template.OwnView is { } find && InstantiatePrefab(model.GetResPath()) is { } own && find(own) is { } found)
        {
            // Here the instance is also the object of the view, so it takes the cell's position
            // itself.
            Place(own, model.name, new(model.col, model.row, 0), scale: 1);
            return Bind(found, model, mask, own);
        }
        // A big bomb changes only the path; scale and shift still come from the entry of its type.
        var path = model.isBigBomb ? "Level/Elements/BigBomb2x2" : template.Path;
        var inner = Inner(path, model.name, template.Scale, new(template.At, template.At, 0));
        // The holder stays exactly at the cell while a shift moves only the instance: a treasure
        // lies at (1, 1) inside its holder.
        var holder = Holder(model.name, model.position, inner);
        Element view = model.type == ElementType.Fairy ? holder.Add<ElementFairy>() : holder.Add<Element>();
        // Comes before the switch because InitBombSparkle is given nothing but the view and takes
        // what it needs from there.
        Bind(view, model, mask, inner);
        switch (model.type)
        {
            case ElementType.Book: ShowBook(inner, model, template.Scale); break;
            // Starts out hidden, so whoever wants to show it has to activate it.
            case ElementType.CottonCandy: holder.SetActive(false); break;
            // The paths differ for a big bomb, which therefore gets no sparks placed.
            case ElementType.Bomb when path == template.Path: InitBombSparkle(view); break;
        }
        return view;
    }

    /// <summary>The instance within a view.</summary>
    static SceneObject? Inner(string? path, string name, float scale = CellScale, Vector3 at = default)
    {
        // Without an instance the result is null, and Holder then makes an empty object, so the
        // view exists all the same.
        var inner = InstantiatePrefab(path);
        if (inner != null) Place(inner, name, at, scale);
        return inner;
    }

    /// <summary>An instance from a pool may still be faded, turned or on the move.</summary>
    static void Place(SceneObject instance, string name, Vector3 at, float scale)
    {
        // Comes first, so that an action still running can't overwrite the values set below.
        instance.StopAllActions();
        instance.Name = name;
        instance.SetAlpha(1);
        instance.LocalPosition = at;
        instance.LocalRotation = Quaternion.Identity;
        instance.LocalScale = new(scale, scale, 1);
    }

    /// <summary>The object of a view, at its cell.</summary>
    static SceneObject Holder(string name, GridPosition at, SceneObject? inner)
    {
        var holder = new SceneObject(name) { LocalPosition = new(at.col, at.row, 0) };
        // The instance keeps its local values, so the shift and scale from Place now count from
        // the holder.
        inner?.SetParent(holder, keepWorld: false);
        return holder;
    }

    /// <summary>
    /// The pooled object is the template's instance, not the holder around it. For a view of its
    /// own both are the same object, and without a template it is null.
    /// </summary>
    static T Bind<T>(T view, ItemModel model, bool mask, SceneObject? pooled) where T : ItemView
    {
        view.pooledObj = pooled;
        view.model = model;
        view.isGridMasked = mask;
        return view;
    }

    /// <summary>A book shows the colour and the number that it asks for, and covers as much as it says.</summary>
    static void ShowBook(SceneObject? inner, ElementModel book, float scale)
    {
        if (inner == null) return;
        // Relies on the order of children in the template: the cover is in the first, the number
        // in the second. A colour with the value 2 gives the skin "brick2_0"; None leaves the skin
        // as it is.
        if (book.targetColor != ElementColor.None && inner.Children[0].GetInChildren<Skeleton>() is { } cover)
            cover.InitialSkin = cover.Skin = $"brick{(int)book.targetColor}_0";
        if (inner.Children[1].GetInChildren<Text>() is { } number) number.Content = book.targetNum.ToString();
        // Replaces the scale from Place. A span of 3 keeps the given scale, so 3 by 6 cells at
        // 0.61 become 0.61 by 1.22. The float divisor keeps a span of 2 from being rounded down to
        // 0.
        inner.LocalScale = new(book.colSpan / 3f * scale, book.rowSpan / 3f * scale, 1);
    }

    /// <summary>Puts the sparks of a fuse where this kind of bomb has its ends. They lie below the places that a bomb can have them at.</summary>
    static void InitBombSparkle(Element bomb)
    {
        if (bomb.childNode is not { } places) return;
        // All sparks are gathered before any is moved, because moving them changes the lists of
        // children that are walked here. An instance used before may also have them under other
        // places than the template had.
        var sparks = new List<SceneObject>();
        foreach (var place in places.Children) sparks.AddRange(place.Children);
        // First and last place to be lit, both included. The range (0, -1) is empty and turns
        // every place off.
        var (first, last) = (BombType)bomb.element!.subType switch
        {
            BombType.Horizontal => (0, 1),
            BombType.Vertical => (2, 3),
            BombType.Square => (4, 4),
            BombType.Cross => (5, 5),
            _ => (0, -1),
        };
        // For a vertical bomb, places 0 and 1 go dark, place 2 takes the first spark and place 3
        // the second. The counter for sparks moves on only when one is used.
        for (int i = 0, next = 0; i < places.Children.Count; i++)
        {
            var place = places.Children[i];
            var burns = i >= first && i <= last;
            place.SetActive(burns);
            // When the sparks run out, the place stays active but gets none.
            if (!burns || next == sparks.Count) continue;
            var spark = sparks[next++];
            spark.SetParent(place, keepWorld: false);
            (spark.LocalPosition, spark.LocalRotation, spark.LocalScale) = (new(0, 0, i < 3 ? 0 : 1), Quaternion.Identity, Vector3.One);
        }
    }
}
