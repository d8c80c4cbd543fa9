/// <summary>
/// Packs templates written as YAML, loads them back and compares the objects with what was written.
/// Each test writes its source with Write, and Pack returns the errors, so an empty result comes
/// before any look at the objects. Assets.Find then gives the template itself and Clone a copy to
/// work with. The nested components exist to be filled from YAML: Puppet has a field for each kind
/// of value, and Place, Shop and BigShop have events and the methods to hook to them.
/// </summary>
public class TemplateTests : PackerTest
{
    public enum Mood { Calm, Merry }

    [Authored]
    public class Part
    {
        public float weight;
        public string[] names = [];
    }

    public class Puppet : Component
    {
        public int count;
        public float speed;
        public bool awake;
        public string word = "";
        public Mood mood;
        public Vector2 place;
        public Color tint;
        public Curve curve = new();
        public List<Part> parts = [];
        public SceneObject? child;
        public Puppet? friend;
        public SceneObject? template;
        public Puppet[] others = [];
        /// <summary>
        /// Private, but filled because of the attribute; the YAML calls it 'hidden', without the
        /// underscore.
        /// </summary>
        [Authored] int? _hidden;
        public int? Hidden => _hidden;
        /// <summary>
        /// The attribute keeps it out of templates although it is public: writing it is an error,
        /// as a case of Mistakes_are_told_with_their_line shows.
        /// </summary>
        [Runtime] public int notHere;
    }

    [Fact]
    public void Every_kind_of_value_arrives()
    {
        Write("templates/a.yaml", """
            Level/Puppet:
              at: [1, 2, 3]
              turn: 90
              scale: 2
              tag: toy
              Puppet:
                count: -7
                speed: 0.5
                awake: true
                word: "12"
                mood: merry
                place: [3, 4]
                tint: "#ff000080"
                curve: [[0, 0], [1, 5]]
                parts: [{ weight: 1.5, names: [a, b] }, {}]
                child: ./Arm/Hand
                friend: ./Arm
                template: Level/Other
                others: [./Arm, .]
                hidden: 4
              children:
                Arm: { active: false, Puppet: { friend: .. }, children: { Hand: } }
            Level/Other: { Puppet: { template: Level/Puppet } }
            """);
        Assert.Empty(Pack());

        var root = Assets.Find<SceneObject>("Level/Puppet")!;
        Assert.True(Errors.Count == 0, string.Join("\n", Errors));
        var puppet = root.Get<Puppet>()!;
        var arm = root.Find("Arm")!;
        // The name is the last step of the path "Level/Puppet". Z of the scale is overwritten
        // before the comparison, so only X and Y are checked.
        Assert.Equal((new Vector3(1, 2, 3), new Vector3(2, 2, 1), "toy", "Puppet"), (root.LocalPosition, root.LocalScale with { Z = 1 }, root.Tag, root.Name));
        Assert.Equal(90, root.LocalAngles.Z, 0.01f);
        Assert.Equal((-7, 0.5f, true, "12", Mood.Merry, new Vector2(3, 4), 4), (puppet.count, puppet.speed, puppet.awake, puppet.word, puppet.mood, puppet.place, puppet.Hidden));
        Assert.Equal("#ff000080", puppet.tint.ToString());
        // Halfway between the points 0 and 5 lies 2.5, and past the last point the curve keeps its
        // value, so 2 gives 5.
        Assert.Equal((0, 2.5f, 5), (puppet.curve.Evaluate(0), puppet.curve.Evaluate(0.5f), puppet.curve.Evaluate(2)));
        // The second part is written as {}, so its weight stays at the default 0.
        Assert.Equal([1.5f, 0], puppet.parts.Select(p => p.weight));
        Assert.Equal(["a", "b"], puppet.parts[0].names);
        Assert.Same(root.Find("Arm/Hand"), puppet.child);
        Assert.Same(arm.Get<Puppet>(), puppet.friend);
        // '..' leads from Arm to its parent, and a path to an object fills a component field with
        // the component of that type found there.
        Assert.Same(puppet, arm.Get<Puppet>()!.friend);
        Assert.Equal([arm.Get<Puppet>()!, puppet], puppet.others);
        Assert.False(arm.ActiveSelf);
        // The two templates name each other, and the circle must close on the same object rather
        // than on a second copy.
        Assert.Same(root, puppet.template!.Get<Puppet>()!.template);
        Assert.Empty(Errors);
    }

    [Fact]
    public void A_used_template_can_be_changed_in_parts()
    {
        Write("templates/a.yaml", """
            Popup/Box:
              size: [400, 300]
              Puppet: { count: 1, word: old }
              children:
                Title: { at: [0, 100], Puppet: { count: 2 } }
                Body: { fill: [10, 20, 30, 40], children: { Icon: { size: [50, 60], anchor: [1, 1] } } }
            """);
        // It lies in another folder and still finds Popup/Box: a template is known by its key, not
        // by where its source lies.
        Write("templates/sub/b.yaml", """
            Popup/Mine:
              use: Popup/Box
              size: [600, 300]
              Puppet: { word: new, child: ./Title }
              children:
                Body/Icon: { Puppet: [{ count: 8 }, { count: 9 }] }
                Close: { use: Popup/Box, at: [5, 6] }
            """);
        Assert.Empty(Pack());

        var mine = Assets.Find<SceneObject>("Popup/Mine")!.Clone();
        var puppet = mine.Get<Puppet>()!;
        // count is not written again and stays 1, while word is replaced. ./Title is a child that
        // came with the used template.
        Assert.Equal((1, "new", "Title"), (puppet.count, puppet.word, puppet.child!.Name));
        // Children of the used template keep their order, and new ones follow them.
        Assert.Equal(["Title", "Body", "Close"], mine.Children.Select(c => c.Name));
        // The key 'Body/Icon' reaches down two levels, and a list under a component's name adds
        // one component for each entry.
        Assert.Equal([8, 9], mine.Find("Body/Icon")!.Components.Select(c => ((Puppet)c).count));
        // The fill leaves margins inside the new size of 600 x 300, not the old one: 600 - 10 - 30
        // = 560 and 300 - 20 - 40 = 240.
        Assert.Equal(new Vector2(560, 240), mine.Find("Body")!.Rect!.Size);
        // Half of Body's size is 280 and 120, where the anchor [1, 1] puts the icon. Unequal
        // margins move Body's centre by (10 - 30) / 2 and (20 - 40) / 2, which is -10 each way.
        Assert.Equal(new Vector3(280 - 10, 120 - 10, 0), mine.Find("Body/Icon")!.Position);
        Assert.Equal(new Vector2(5, 6), mine.Find("Close")!.Rect!.At);
        // The changes for Popup/Mine must not reach the template that it uses.
        Assert.Equal("old", Assets.Find<SceneObject>("Popup/Box")!.Get<Puppet>()!.word);
    }

    [Fact]
    public void A_sprite_tells_its_mask_and_its_part_and_copies_keep_both()
    {
        Write("templates/a.yaml", "A: { Sprite: { mask: { mode: Inside, mark: 18 }, sortingLayer: Grid, shownTo: [0.5, 1] } }");
        Assert.Empty(Pack());
        // Cloned twice, so that a value lost only in the copy of a copy would show too.
        var sprite = Assets.Find<SceneObject>("A")!.Clone().Clone().Get<Sprite>()!;
        Assert.Equal((new Mask(MaskMode.Inside, 18), "Grid", new Vector2(0.5f, 1)), (sprite.Mask, sprite.SortingLayer, sprite.ShownTo));
        Write("templates/a.yaml", "A: { Sprite: { mask: { mode: Inside, mark: 300 } } }");
        Assert.Contains("300", Assert.Single(Pack()));
    }

    [Fact]
    public void The_order_in_which_members_are_written_makes_no_difference()
    {
        // Each value stands before the limit that applies to it. The result must be as if the
        // limits came first: 50 is kept under a maximum of 100, and Anna is cut to three letters.
        Write("templates/a.yaml", "A: { Slider: { value: 50, max: 100, whole: true }, InputField: { value: Anna, maxLength: 3 } }");
        Assert.Empty(Pack());
        var copy = Assets.Find<SceneObject>("A")!.Clone();
        Assert.Equal((50, "Ann"), (copy.Get<Slider>()!.Value, copy.Get<InputField>()!.Value));
    }

    public abstract class Place : Component
    {
        public string told = "";
        /// <summary>
        /// Protected, declared in a base class and without a parameter, and yet a template can hook
        /// it to Sold, which passes an int.
        /// </summary>
        protected void Ring() => told += "ring";
    }

    public class Shop : Place
    {
        public event Action? Opened;
        public event Action<int>? Sold;
        public void Open() => Opened?.Invoke();
        public void Sell(int count) => Sold?.Invoke(count);
        /// <summary>
        /// Two private methods of one name: the signature of the event decides which is called,
        /// this one for Opened and the one with a count for Sold.
        /// </summary>
        void Hear() => told += "!";
        void Hear(int count) => told += count;
    }

    /// <summary>
    /// Makes the names in the template tell apart whose method is meant: Door has a plain Shop, so
    /// BigShop can only be the one on Street.
    /// </summary>
    public class BigShop : Shop;

    [Fact]
    public void Events_call_the_methods_that_a_template_names()
    {
        Write("templates/a.yaml", """
            Street:
              BigShop: {}
              children:
                Door: { Shop: { opened: BigShop.Hear, sold: [BigShop.Hear, Place.Ring] } }
            """);
        Assert.Empty(Pack());
        var street = Assets.Find<SceneObject>("Street")!;
        var (first, second) = (street.Clone(), street.Clone());
        var door = first.Find<Shop>("Door")!;
        door.Open();
        door.Sell(3);
        // Opening adds "!" and selling adds "3" to the BigShop of the street. Place.Ring goes to
        // Door's own Shop, the nearest Place. The second clone hears nothing, so each copy is
        // wired to its own objects.
        Assert.Equal(("!3", "ring", ""), (first.Get<Shop>()!.told, door.told, second.Get<Shop>()!.told));
        Assert.Empty(Errors);
    }

    /// <summary>
    /// The line is that of the faulty entry, not of the template's start: a key given twice is told
    /// at its second place, an open bracket where it opens. 'mood: 1' is refused although Merry has
    /// that number, since only names count.
    /// </summary>
    [Theory]
    [InlineData("A: { Shop: { opened: Shop.Nothing } }", 1, "no method 'Nothing' that 'Opened' can call")]
    [InlineData("A: { Shop: { opened: Puppet.Dance } }", 1, "The template has no Puppet")]
    [InlineData("A: { Pupet: {} }", 1, "no component 'Pupet'. Is 'Puppet' meant?")]
    [InlineData("A:\n  Puppet:\n    cuont: 1", 3, "no field 'cuont'. It has count,")]
    [InlineData("A: { Puppet: { notHere: 1 } }", 1, "no field 'notHere'")]
    [InlineData("A:\n  Puppet: { count: many }", 2, "'many' is no whole number")]
    [InlineData("A: { Puppet: { mood: sad } }", 1, "there are Calm, Merry")]
    [InlineData("A: { Puppet: { mood: 1 } }", 1, "'1' is no Mood")]
    [InlineData("A: { Puppet: { child: ./Nobody } }", 1, "'A' has no './Nobody'")]
    [InlineData("A: { Puppet: { friend: ./B }, children: { B: } }", 1, "'./B' has no Puppet")]
    [InlineData("A: {}\nB: { Image: {\n picture: UI/none } }", 3, "There is no Picture 'UI/none'")]
    [InlineData("A: {}\nB: {}\nA: {}", 3, "'A' is there twice")]
    [InlineData("A: { use: B }\nB: { use: A }", 2, "uses itself")]
    [InlineData("A:\n  Animator:\n    states:\n      - { name: Open, next: Shutt }", 4, "no state 'Shutt'; there are Open")]
    [InlineData("A:\n  Animator:\n    ways: [{ to: Open, when: [State is 2] }]\n    states: [{ name: Open }]", 3, "'State is 2' is no condition")]
    [InlineData("A: { color: red }", 1, "'color' is unknown")]
    [InlineData("A: {\n  at: [1, 2\nB: {}", 2, "not closed")]
    public void Mistakes_are_told_with_their_line(string yaml, int line, string message)
    {
        Write("templates/a.yaml", yaml);
        Assert.Contains(Pack(), e => e.StartsWith($"templates/a.yaml({line}): error : ") && e.Contains(message));
    }
}
