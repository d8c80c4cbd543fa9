/// <summary>
/// Lays out samples of the interface on bare canvases and drives some of them with fed touches,
/// wheel and keys. Almost everything goes through Put, which clones a template or makes an empty
/// object and places it by its middle, counted from the parent's upper left. InterfaceKit fills one
/// 1920 by 1080 canvas by calling Letter, Level, Settings, States and Small, and then activates the
/// text field that Small has made. The other two pages film a button and a list while a finger acts
/// on them. Touches are given in page coordinates with y counted from below, unlike the places
/// given to Put.
/// </summary>
static class Kit
{
    /// <summary>The parts of the interface in all their states, and boxes made of them.</summary>
    [Page(Width = 1920, Height = 1080)]
    static void InterfaceKit(Page page)
    {
        var canvas = new SceneObject("Canvas");
        canvas.Add<Canvas>();
        var ground = Put(canvas, "Ground", new(960, 540), new(1920, 1080));
        (ground.Add<Image>().Color, ground.Get<Image>()!.Lower) = (Color.Parse("#ded5c7"), Color.Parse("#cdc2b1"));

        Letter(canvas);
        Level(canvas);
        Settings(canvas);
        States(canvas);
        Small(canvas);
        page.Pass(0.5);

        // Small has put this field on the canvas, so it can only be found after that call. The key
        // is fed after Activate, as it is meant for the field that has the input.
        var field = canvas.Find<InputField>("TextField")!;
        field.Value = "Rosehip Lane";
        field.Activate();
        Input.FeedKey(Key.Right, true);
        page.Pass(0.1);
    }

    /// <summary>A button under a finger: pressed, held, released.</summary>
    [Page(Width = 960, Height = 540)]
    static void ButtonMoves(Page page)
    {
        var canvas = new SceneObject("Canvas");
        canvas.Add<Canvas>();
        Put(canvas, "UI/Button", new(960, 540), new(800, 270), "Play", 140);
        // The page is half as large as the canvas units in use: the button's middle at 960, 540 is
        // touched at 480, 270.
        Input.FeedTouch(0, TouchPhase.Began, new(480, 270));
        page.Film("press", 8, 0.12);
        // The same finger number and the same place as before, so this counts as the end of that
        // touch and not as a drag.
        Input.FeedTouch(0, TouchPhase.Ended, new(480, 270));
        page.Film("release", 12, 0.2);
    }

    /// <summary>A list that is pulled beyond its end, with rows cut off at its edges.</summary>
    [Page]
    static void ListScrolls(Page page)
    {
        var canvas = new SceneObject("Canvas");
        canvas.Add<Canvas>();
        var list = Put(canvas, "UI/ScrollList", new(960, 540), new(600, 700));
        var content = list.Find("View/Content")!;
        for (var i = 0; i < 12; i++)
        {
            // The rows are all put at the same place; arranging them is left to the content.
            // Twelve rows of 90 make at least 1080, more than the 700 of the list, so there is
            // something to scroll.
            var row = Put(content, "Row", default, new(100, 90));
            row.Add<Image>().Picture = Assets.Find<Picture>("Kit/round_30");
            Words(row, $"Row {i + 1}", 50, 45, 32, 700, "#4b2e1c", width: 400);
        }
        // The pointer must lie over the list before the wheel turns, and the short pass lets the
        // page take note of it.
        Input.FeedPointer(new(640, 360));
        page.Pass(0.1);
        Input.FeedWheel(-2);
        page.Film("wheel", 8, 0.5);
        Input.FeedTouch(0, TouchPhase.Began, new(640, 360));
        page.Pass(0.05);
        // Ten moves, one for each sixtieth, take the finger from y = 360 down to 0; the first of
        // them repeats the starting place. The touch then ends exactly at the last point, so
        // letting go adds no further movement.
        for (var i = 0; i < 10; i++)
        {
            Input.FeedTouch(0, TouchPhase.Moved, new(640, 360 - 40 * i));
            page.Pass(1 / 60.0);
        }
        page.Shoot("pulled");
        Input.FeedTouch(0, TouchPhase.Ended, new(640, 0));
        page.Film("returns", 8, 0.5);
    }

    /// <summary>Places a new object, or one made from a template, by its middle, counted from the upper left as on a drawing.</summary>
    static SceneObject Put(SceneObject parent, string name, Vector2 at, Vector2? size = null, string? text = null, float letters = 0)
    {
        // The name serves twice: as the path of a template and, if there is none, as the name of a
        // new empty object.
        var template = Assets.Find<SceneObject>(name);
        var o = template?.Clone(parent) ?? new SceneObject(name, parent);
        // Without a size the template keeps its own. Parents must have their size before children
        // are placed in them, because the next line reads the parent's edges.
        if (size is { } s) o.Rect!.Resize(s);
        // Turns y around, as it grows downwards on a drawing: in a parent that reaches from -960
        // to 960 and from -540 to 540, the place 960, 540 becomes 0, 0.
        o.LocalPosition = new(parent.Rect!.Min.X + at.X, parent.Rect.Max.Y - at.Y, 0);
        // Hidden labels count too, but just the first one found is written. Text for an object
        // without a label is dropped silently, and letters = 0 keeps the size of the template.
        if (text != null && o.GetInChildren<Text>(inactive: true) is { } label)
        {
            label.Content = text;
            if (letters > 0) label.Size = letters;
        }
        return o;
    }

    /// <summary>
    /// x and y are the middle of the text's area, also when it is aligned left: at x = 376 with the
    /// usual width of 520 the words begin at 116.
    /// </summary>
    static void Words(SceneObject parent, string words, float x, float y, float size, int weight, string color, TextAlign align = TextAlign.Centre, float width = 520)
    {
        var text = Put(parent, "Words", new(x, y), new(width, 140)).Add<Text>();
        (text.Content, text.Size, text.Weight, text.Color, text.Align) = (words, size, weight, Color.Parse(color), align);
    }

    static void Letter(SceneObject canvas)
    {
        // Written as edge plus half the size: the panel of 560 by 452 begins at 64, 64. The panels
        // of Level and Settings are reckoned in the same way.
        var box = Put(canvas, "UI/TitledPanel", new(64 + 280, 64 + 226), new(560, 452), "A letter");
        Words(box, "The old greenhouse key turned\nup under the flower pots.\nShall we open the door today?", 280, 190, 30, 600, "#4b2e1c");
        Put(box, "UI/ButtonDusk", new(154, 364), text: "Later");
        Put(box, "UI/Button", new(406, 364), text: "Open");
    }

    static void Level(SceneObject canvas)
    {
        var box = Put(canvas, "UI/TitledPanel", new(680 + 280, 64 + 320), new(560, 640), "Level 24");
        Put(box, "UI/Heading", new(280, 103), text: "Collect");
        Put(box, "UI/Heading", new(280, 298), text: "Take along");
        // There is one count more than there are pieces; the sixth slot shows a lock with "Level
        // 30" and must not look into pieces.
        string[] pieces = ["jelly_red", "jelly_blue", "jelly_pink", "bomb_horizontal", "bomb_square"], counts = ["18", "24", "12", "3", "1", "Level 30"];
        for (var i = 0; i < 6; i++)
        {
            // Two rows of three: i % 3 gives the columns 132, 280 and 428, and from i = 3 on the
            // lower row with slots that can be chosen.
            var slot = Put(box, i < 3 ? "UI/Slot" : "UI/ChoiceSlot", new(132 + i % 3 * 148, i < 3 ? 190 : 386));
            slot.Get<Toggle>()?.On = i == 3;
            var piece = Put(slot, "Piece", new(59, i < 3 ? 54 : 53)).Add<Image>();
            piece.Picture = Assets.Find<Picture>(i < 5 ? "Pieces/" + pieces[i] : "Kit/lock");
            // Takes the size from the picture, so the picture has to be set before.
            piece.SetNativeSize();
            piece.Object.LocalScale = new(i < 3 ? 0.973f : i < 5 ? 0.96f : 1);
            Put(slot, "UI/Count", new(59, 117), text: counts[i]);
        }
        Put(box, "UI/Button", new(280, 540), new(320, 108), "Play", 58);
    }

    static void Settings(SceneObject canvas)
    {
        var box = Put(canvas, "UI/TitledPanel", new(1296 + 280, 64 + 320), new(560, 640), "Settings");
        string[] names = ["Music", "Sounds", "Full screen", "Marks on jellies", "Language"], icons = ["music", "sound", "screen", "eye", "globe"];
        for (var i = 0; i < names.Length; i++)
        {
            Words(box, names[i], 376, 114 + 80 * i, 30, 700, "#4b2e1c", TextAlign.Left);
            Put(box, "Icon", new(71, 114 + 80 * i), new(50)).Add<Image>().Picture = Assets.Find<Picture>("Kit/icon_" + icons[i]);
            // The fifth row, the language, gets neither divider nor toggle; the button "English"
            // below stands in that place.
            if (i < 4) Put(box, "UI/Divider", new(280, 154 + 80 * i));
            if (i < 4) Put(box, "UI/Toggle", new(462, 114 + 80 * i)).Get<Toggle>()!.On = i != 2;
        }
        Put(box, "UI/SmallButtonDusk", new(436, 431), text: "English");
        Put(box, "UI/ButtonDusk", new(154, 552), new(212, 84), "Credits", 35);
        Put(box, "UI/ButtonTerracotta", new(406, 552), new(212, 84), "Quit", 35);
    }

    static void States(SceneObject canvas)
    {
        string[] colours = ["UI/Button", "UI/ButtonHoney", "UI/ButtonDusk", "UI/ButtonTerracotta"], words = ["Go", "Spend", "More", "Stop"], states = ["normal", "pressed", "disabled"];
        for (var column = 0; column < 3; column++)
        {
            Words(canvas, states[column], 155 + 191 * column, 590, 24, 700, "#8a7358");
            for (var row = 0; row < 4; row++)
            {
                var button = Put(canvas, colours[row], new(155 + 191 * column, 660 + 102 * row), new(178, 76), words[row], 34);
                // Each pressed button is held by a finger of its own, numbered by its row, and no
                // touch is ended, so all four stay down for the picture. For row 1 the place 762
                // from above becomes 318 from below.
                if (column == 1) Input.FeedTouch(row, TouchPhase.Began, new(155 + 191, 1080 - 660 - 102 * row));
                if (column == 2) button.Get<Button>()!.Interactable = false;
            }
        }
    }

    static void Small(SceneObject canvas)
    {
        string[] tabs = ["Tasks", "Album", "Shop"];
        for (var i = 0; i < 3; i++)
        {
            var tab = Put(canvas, "UI/Tab", new(773 + 187 * i, 806));
            // Put would write only the first label, but a tab can have several, hidden ones
            // included, and all must say the same.
            foreach (var label in tab.GetAllInChildren<Text>(inactive: true)) label.Content = tabs[i];
            tab.Get<Toggle>()!.On = i == 0;
        }
        Put(canvas, "UI/TabLine", new(960, 841));
        var bar = Put(canvas, "UI/ProgressBar", new(960, 908), text: "31 / 50");
        // The bar does not follow its text, so the fill is given by hand: 31 / 50 = 0.62.
        bar.Find<Image>("Fill")!.Fill = 0.62f;
        Put(canvas, "UI/TextField", new(960, 985));

        Put(canvas, "UI/Toggle", new(1350, 808)).Get<Toggle>()!.On = true;
        Put(canvas, "UI/Toggle", new(1480, 808));
        Put(canvas, "UI/Badge", new(1598, 808), text: "2");
        Put(canvas, "UI/Badge", new(1674, 808));
        Put(canvas, "UI/Portrait", new(1362, 948));
        Put(canvas, "UI/SpeechBubble", new(1442 + 218, 948), text: "Mind the wet paint\non the stairs!");
    }
}
