/*
 * Turns the lists of a map into object templates: one for the surroundings, and for each area one
 * locked, one open and one for each look that can be chosen. Map's constructor reads everything
 * first, making a Place for whatever is listed and giving the standing ones to a Block, either a
 * walled room or the common outside. Write then asks the blocks for drawing numbers and hands
 * finished nodes to TemplateWriter. This order matters, because a block sorts its places once, at
 * the first question, and keeps the result.
 */
using Brisklume;

namespace Packer;

/// <summary>
/// The templates of a map, from the lists in its folder: the things of each room or garden with their looks, what stands around them, and where
/// people can walk. maps/House/*.yaml becomes the House.
/// </summary>
sealed class Maps : Kind
{
    /// <summary>In the order of drawing. A thing without a layer stands on the floor.</summary>
    static readonly string[] Layers = ["floor", "wall", "onwall", "rug", "", "above"];

    public override string Folder => "maps";
    /// <summary>
    /// House/rooms and House/grounds both give House: Map's constructor looks for both kinds of
    /// list among the files of one job.
    /// </summary>
    public override string Group(string file) => file[..file.LastIndexOf('/')];
    /// <summary>
    /// AsObject asks ComponentTypes which component is a MapObject, so the templates depend on
    /// those types as well as on this code.
    /// </summary>
    public override string Code => base.Code + ComponentTypes.Stamp;

    public override void Make(Job job) => new Map(job).Write();

    /// <summary>One floor under a roof, or all that is under the open sky.</summary>
    sealed class Block(int number)
    {
        readonly List<Place> _standing = [];
        DrawingOrder? _order;

        public void Add(Place place) => _standing.Add(place);
        public IReadOnlyList<Place> Standing => _standing;

        /// <summary>
        /// Sorted at the first question and then kept. A place added after that would not be found,
        /// and DrawingOrder.Of would give it 2 * -1 + 2 = 0, behind everything.
        /// </summary>
        DrawingOrder Order => _order ??= new(_standing);

        public int Of(Place place) => MapSpace.Standing(number, Order.Of(place));
        /// <summary>
        /// With nothing behind him a walker gets 2 * -1 + 3 = 1 within the block, just below the
        /// rearmost place, which has 2.
        /// </summary>
        public int OfWalker(Vector3 at) => MapSpace.Standing(number, Order.OfWalker(at));
        public int OfLayer(int layer) => MapSpace.Layer(number, layer);
    }

    /// <summary>
    /// Layer is an index into Layers, and Origin is that of the area, by which Spot recognizes a
    /// floor that is placed by its corner. Inside Maps this name hides the Thing of the levels.
    /// </summary>
    sealed record Thing(Node.Member Source, Place Place, int Layer, Block Block, Vector3 Origin);

    sealed class Map
    {
        readonly Job _job;
        readonly string _name;
        readonly Node _list;
        readonly Node? _around;
        readonly Block _outside = new(MapSpace.Outside);
        /// <summary>
        /// A room's index here is also the number of its block.
        /// </summary>
        readonly List<(Vector3 From, Vector3 To, Block Block)> _rooms = [];
        readonly List<(string Area, Node At, List<Thing> Things)> _areas = [];
        /// <summary>
        /// Item and Place stay together because Block.Of finds a place by reference: an equal one
        /// made anew would not be found.
        /// </summary>
        readonly List<(Node Item, Place Place)> _standing = [];
        /// <summary>
        /// Kept apart from the areas, so that they are written with the surroundings and not into
        /// an area's templates.
        /// </summary>
        readonly List<Thing> _events = [];

        public Map(Job job)
        {
            _job = job;
            _name = job.Files[0].Name[..job.Files[0].Name.LastIndexOf('/')];
            _around = job.Files.FirstOrDefault(f => f.Name.EndsWith("grounds"))?.Yaml;
            _list = job.Files.First(f => !f.Name.EndsWith("grounds")).Yaml;
            // A smaller x + y lies farther back, as in Place.Depth, so rooms are numbered from
            // back to front: origins [0, 0, 0] and [6, 0, 0] get 0 and 1. Areas with equal sums
            // keep the order of the list.
            foreach (var area in _list.Members.Where(a => a.Value["things"] != null).OrderBy(a => Sum(a.Value["origin"]!.Vector3())))
            {
                // Who has walls is drawn as a whole; whatever is under the open sky mixes with what stands around.
                var things = area.Value["things"]!.Members;
                var block = things.Any(t => LayerOf(t.Value) == "wall") ? AddRoom(area.Value) : _outside;
                _areas.Add((area.Name, area.Key, [.. things.Select(t => ReadThing(t, block, area.Value["origin"]!.Vector3()))]));
            }
            // Nobody walks where the thing of a live event may stand.
            foreach (var place in _list["events"]?.Members ?? []) _events.Add(ReadThing(place, _outside, default));
            var sizes = _around?["sizes"];
            foreach (var item in _around?["standing"]?.Items ?? [])
            {
                var name = NameOf(item);
                // What has no entry in "sizes" gets no height. It is still sorted among the
                // others, but IsSolid needs more than 0.25, so people can walk through it.
                var place = new Place(name, null, At(item), sizes?[name]?.Vector3() ?? new(0.5f, 0.5f, 0));
                _outside.Add(place);
                _standing.Add((item, place));
            }
        }

        Block AddRoom(Node area)
        {
            var (origin, size) = (area["origin"]!.Vector3(), area["size"]!.Vector2());
            // The count must be taken before the room is added, or number and index would differ
            // by one.
            var block = new Block(_rooms.Count);
            _rooms.Add((origin, origin + new Vector3(size, 0), block));
            return block;
        }

        static Thing ReadThing(Node.Member thing, Block block, Vector3 origin)
        {
            var (name, key, node) = thing;
            var layer = Array.IndexOf(Layers, LayerOf(node));
            // A missing layer is found in Layers, so a negative index means that "layer" was
            // written, and the error can point to it.
            if (layer < 0) throw node["layer"]!.Error($"There are only the layers {string.Join(", ", Layers.Where(l => l != ""))}.");
            var place = new Place(name, node["footprint"]?.Items.Select(static corner => corner.Vector2()).ToArray(), node["at"]?.Vector3() ?? throw key.Error("'at' must tell where it stands."), node["size"]?.Vector3() ?? throw key.Error("'size' must tell how much room it takes."))
            {
                // Only a written "solid: false" makes it a bridge. If "solid" is missing, the size
                // decides whether a standing thing is in the way; "solid: true" matters in
                // Walking.
                IsCrossed = node["solid"]?.Bool() == false,
            };
            // Only what stands on the floor takes part in the sorting and can hide a walker. The
            // rest gets the fixed order of its layer.
            if (Layers[layer] == "") block.Add(place);
            return new(thing, place, layer, block, origin);
        }

        public void Write()
        {
            var objects = new List<(string, Node)>();
            // These lie in the order of the list, each above the one before. The index in the name
            // tells apart drawings that are used several times.
            if (_around?["below"] is { } below)
                objects.Add(("Below", Children(below, below.Items.Select((item, i) => ($"{NameOf(item)} {i}", Stand(item, MapSpace.Ground + i))))));
            if (_around?["standing"] is { } standing)
                objects.Add(("Standing", Children(standing, _standing.Select((s, i) => ($"{s.Place.Name} {i}", Stand(s.Item, _outside.Of(s.Place)))))));
            if (_events.Count > 0) objects.Add(("Events", Children(_list, _events.Select(e => (e.Place.Name, EventPlace(e))))));
            Template($"VuzEnv/Default/{_name}Default/VuzEnv", _list, [.. Components(_list["map"]), .. Walking(), ("children", Made(_list, objects))]);

            foreach (var (area, at, things) in _areas)
            {
                // Until the area opens nobody can touch anything there.
                Template($"VuzEnv/Areas/{area}Lock", at, [("children", Made(at, things.Select(t => (t.Place.Name, Made(at, [("at", Numbers(at, MapSpace.ToWorld(t.Place.At))), .. Look(t, -1)])))))]);
                Template($"VuzEnv/Areas/{area}Prefab/{area}Prefab", at, [("children", Made(at, things.Select(t => (t.Place.Name, AsObject(t)))))]);
                // Look -1 is already inside the prefab, so it is skipped. "skins: 3" gives
                // templates for 1, 2 and 3, "grows: 2" for 0, 1 and 2, and a thing with neither
                // gets just 0.
                foreach (var thing in things)
                    foreach (var look in Looks(thing).Skip(1)) Template($"VuzEnv/Areas/{area}Prefab/{thing.Place.Name}_{look}", thing.Source.Key, Look(thing, look));
            }
        }

        /// <summary>
        /// The object is named after the last part of the path. Its members are complete here, so a
        /// reference to another template is an error.
        /// </summary>
        void Template(string path, Node at, IEnumerable<(string, Node)> members) =>
            TemplateWriter.Write(_job, "AbResources/" + path, at, TemplateObject.Read(path[(path.LastIndexOf('/') + 1)..], Made(at, members), static use => throw use.Error("A map uses no templates.")));

        /// <summary>How the thing was before, and then the player's choice, each of which is loaded when it is worn.</summary>
        static int[] Looks(Thing thing) => thing.Source.Value.Get("skins", static n => n.Int(), 0) is > 0 and var count
            ? [-1, .. Enumerable.Range(1, count)] : [-1, .. Enumerable.Range(0, 1 + thing.Source.Value.Get("grows", static n => n.Int(), 0))];

        Node AsObject(Thing thing)
        {
            var (_, key, node) = thing.Source;
            var components = Components(node).ToList();
            // A capital marks a component, which Components has already taken. Other names must be
            // in this list, so that a misspelt one stops the packing instead of being ignored.
            foreach (var member in node.Members)
                if (!char.IsUpper(member.Name[0]) && member.Name is not ("at" or "size" or "footprint" or "skins" or "grows" or "layer" or "faces" or "stand" or "beside" or "seat" or "lies" or "solid" or "what")) throw member.Key.Error($"'{member.Name}' is unknown here.");
            // Each thing needs some MapObject; one that names none gets the plain kind.
            if (!components.Exists(static c => ComponentTypes.FindBase(c.Item1, c.Item2).IsAssignableTo(typeof(MapObject)))) components.Add((nameof(MapEnviromentObject), Made(key, [])));
            return Made(key, [
                ("at", Numbers(key, MapSpace.ToWorld(thing.Place.At))), .. components,
                (nameof(MapSpot), Spot(thing)),
                ("children", Made(key, [("Skins", Children(key, [("-1", Made(key, Look(thing, -1)))]))])),
            ]);
        }

        /// <summary>
        /// The size is a length, so Abs removes any sign that the change of axes gives it.
        /// </summary>
        static Node EventPlace(Thing thing) => Made(thing.Source.Key, [
            ("at", Numbers(thing.Source.Key, MapSpace.ToWorld(thing.Place.At))),
            (nameof(MapEventPlace), Made(thing.Source.Key, [("order", Node.Made(thing.Source.Key, $"{thing.Block.Of(thing.Place)}")), ("size", Numbers(thing.Source.Key, Vector3.Abs(MapSpace.ToWorld(thing.Source.Value["size"]!.Vector3()))))])),
            (nameof(MapSpot), Spot(thing)),
        ]);

        /// <summary>Where people go who are about the thing: to its front, and in the middle of a floor. "stand" names another place.</summary>
        static Node Spot(Thing thing)
        {
            const float step = 0.5f;
            var (key, node, place) = (thing.Source.Key, thing.Source.Value, thing.Place);
            var size = node["size"]!.Vector3();
            // Only the first word counts. Without a known direction this stays zero, which below
            // means that none was told.
            var side = node.Get("faces", static n => n.String(), "").Split(' ')[0] switch { "+x" => Vector3.UnitX, "-x" => -Vector3.UnitX, "+y" => Vector3.UnitY, _ => default };
            // What is low is best seen to from behind: then the player sees who does it.
            var front = side != default ? side : size.Z > 0.9f ? Vector3.UnitY : -Vector3.UnitX;
            var isFloor = Layers[thing.Layer] is "floor" or "rug" or "wall";
            // A floor that is placed exactly at its area's origin is given by its corner: at [4,
            // 2, 0] with size [6, 4, 0] its middle is [7, 4, 0]. Anything else is given by its
            // middle.
            var middle = isFloor && place.At == thing.Origin ? place.At + size with { Z = 0 } / 2 : place.At;
            // Half the depth and a step away from the middle: a thing at [3, 2, 0] of size [2, 1,
            // 1.2] without "faces" has its front at +y, so people stand at [3, 3, 0].
            var stand = node["stand"] is { } own ? new Vector3(own.Vector2(), place.At.Z) : isFloor ? middle : middle + front * (MathF.Abs(Vector3.Dot(size, front)) / 2 + step);
            // Towards the thing. On a floor, where one stands in the middle, there is nothing to
            // turn to, so it is against "faces" or else along +y. The height is dropped below, so
            // that nobody looks up or down.
            var look = !isFloor ? middle - stand : side != default ? -side : Vector3.UnitY;
            List<(string, Node)> spot = [("stand", Numbers(key, MapSpace.ToWorld(stand))), ("look", Numbers(key, MapSpace.ToWorld(look with { Z = 0 })))];
            spot.Add(("order", Node.Made(key, $"{thing.Block.OfWalker(stand)}")));
            if (node["beside"] is { } beside) spot.Add(("beside", List(beside, beside.Items.Select(own => Numbers(own, MapSpace.ToWorld(new(own.Vector2(), place.At.Z)))))));
            // The rest is only for what one can sit on. "seat" is measured from the thing's own
            // place, unlike "stand" and "beside", which are places on the map.
            if (node["seat"] is not { } seat) return Made(key, spot);
            spot.Add(("isSeat", Node.Made(key, "true")));
            if (node["lies"] is { } lies) spot.Add(("lies", lies));
            spot.Add(("seat", Numbers(key, MapSpace.ToWorld(place.At + seat.Vector3()))));
            spot.Add(("faces", Numbers(key, MapSpace.ToWorld(front))));
            // The odd number just above the thing's own: who sits is drawn over the seat, but
            // under whatever stands before it.
            spot.Add(("seatOrder", Node.Made(key, $"{thing.Block.Of(place) + 1}")));
            return Made(key, spot);
        }

        List<(string, Node)> Look(Thing thing, int look) => Sprite(thing.Source.Key, $"{thing.Place.Name}_{look}", Layers[thing.Layer] == "" ? thing.Block.Of(thing.Place) : thing.Block.OfLayer(thing.Layer));

        Node Stand(Node item, int order) => Made(item, [("at", Numbers(item, MapSpace.ToWorld(At(item)))), .. Sprite(item, item.Items[0].String(), order)]);

        /// <summary>
        /// A picture without a slash belongs to this map: Sofa_1 becomes House/Sofa_1, the path
        /// under which MapSheets draws it. One with a slash is taken as it is.
        /// </summary>
        List<(string, Node)> Sprite(Node at, string picture, int order) =>
            [("turn", Numbers(at, MapSpace.Turn)), ("Sprite", Made(at, [("picture", Node.Made(at, picture.Contains('/') ? picture : $"{_name}/{picture}")), ("order", Node.Made(at, $"{order}"))]))];

        /// <summary>The ground, from "walk" of the list, and who hides whom on it.</summary>
        List<(string, Node)> Walking()
        {
            // Without "walk" the map gets neither ground nor walkers' orders.
            if (_list["walk"] is not { } walk) return [];
            var outline = walk["outline"]!;
            // Things of the areas that say "solid: true" are in the way whatever their layer or
            // height, which is how a flat rug can be closed to walkers.
            var flat = _areas.SelectMany(static a => a.Things).Where(static t => t.Source.Value.Get("solid", static n => n.Bool(), false)).Select(static t => t.Place);
            // Three sources are joined: what is solid by its size in the rooms and outside, what
            // is declared solid, and the corners drawn by hand under "closed".
            var obstacles = _rooms.Select(static r => r.Block).Append(_outside).SelectMany(static b => b.Standing).Where(static p => p.IsSolid).Concat(flat).Select(static place => place.InTheWay)
                .Concat((walk["closed"]?.Items ?? []).Select(static closed => closed.Items.Select(static corner => corner.Vector2())))
                .Select(corners => List(walk, corners.Select(corner => OnGround(walk, corner))));
            var ground = Made(walk, [
                ("outline", List(outline, outline.Items.Select(corner => OnGround(corner, corner.Vector2())))),
                ("obstacles", List(walk, obstacles)),
                ("levels", List(walk, (walk["levels"]?.Items ?? []).Select(Level))),
            ]);
            return [("Ground", ground), ("MapOrder", Orders(walk, [.. outline.Items.Select(static corner => corner.Vector2())]))];
        }

        /// <summary>
        /// The corners go round the rectangle, so that neighbours in the list share an edge.
        /// </summary>
        static Node Corners(Node at, Vector3 min, Vector3 max) =>
            List(at, [OnGround(at, new(min.X, min.Y)), OnGround(at, new(max.X, min.Y)), OnGround(at, new(max.X, max.Y)), OnGround(at, new(min.X, max.Y))]);

        /// <summary>{ from: [x, y, z], to: [x, y, z] }; where the heights differ, it rises along the shorter side.</summary>
        static Node Level(Node level)
        {
            var (from, to) = (level["from"]!.Vector3(), level["to"]!.Vector3());
            var (start, end) = (MapSpace.ToWorld(from), MapSpace.ToWorld(to));
            // From [0, 0, 0] to [2, 6, 1] it rises along x, as 2 is less than 6; equal sides rise
            // along y. The two ends must differ along the chosen side, since the rise is divided
            // by it.
            var alongX = MathF.Abs(to.X - from.X) < MathF.Abs(to.Y - from.Y);
            var slope = alongX ? new Vector2((end.Y - start.Y) / (end.X - start.X), 0) : new(0, (end.Y - start.Y) / (end.Z - start.Z));
            // Node.Made turns numbers into a list, so the single height is taken out of it again.
            return Made(level, [("corners", Corners(level, from, to)), ("height", Node.Made(level, start.Y).Items[0]), ("slope", Node.Made(level, slope.X, slope.Y))]);
        }

        /// <summary>For each half unit of floor the order in which a walker there is drawn.</summary>
        Node Orders(Node at, Vector2[] outline)
        {
            // The grid covers the rectangle round the outline, which must have at least one
            // corner, as Aggregate fails on none.
            var (min, max) = (outline.Aggregate(Vector2.Min), outline.Aggregate(Vector2.Max));
            // Two cells for each unit, rounded up so that the edge is covered: a width of 5.3
            // gives 11 columns.
            var (columns, rows) = ((int)MathF.Ceiling((max.X - min.X) * 2), (int)MathF.Ceiling((max.Y - min.Y) * 2));
            var orders = new int[columns * rows];
            // Each cell writes only its own number, so the order in which they are done doesn't
            // matter.
            Parallel.For(0, orders.Length, i =>
            {
                // The middle of the cell, counted row by row: with 11 columns, cell 13 is column 2
                // of row 1, which lies at min + [1.25, 0.75].
                var place = new Vector3(min + new Vector2(i % columns + 0.5f, i / columns + 0.5f) / 2, 0);
                // Rooms whose floor is 2 or higher are passed over, as the grid is at height 0.
                // When no room is found, Find returns an empty tuple whose Block is null, and the
                // cell belongs to the outside.
                var block = _rooms.Find(r => place.X > r.From.X && place.X < r.To.X && place.Y > r.From.Y && place.Y < r.To.Y && r.From.Z < 2).Block ?? _outside;
                orders[i] = block.OfWalker(place);
            });
            return Made(at, [
                ("from", Node.Made(at, min.X, min.Y)), ("columns", Node.Made(at, $"{columns}")),
                ("orders", List(at, orders.Select(order => Node.Made(at, $"{order}")))),
            ]);
        }

        static IEnumerable<(string, Node)> Components(Node? node) => node == null ? [] : node.Members.Where(static m => char.IsUpper(m.Name[0])).Select(static m => (m.Name, m.Value));

        /// <summary>
        /// "is var" always matches and only gives the result a name. The world's Y is the height,
        /// so X and Z remain.
        /// </summary>
        static Node OnGround(Node at, Vector2 place) => MapSpace.ToWorld(new(place, 0)) is var world ? Node.Made(at, world.X, world.Z) : at;
        /// <summary>Island/IsleGull is a drawing of another map.</summary>
        static string NameOf(Node item) => item.Items[0].String() is var drawing ? drawing[(drawing.LastIndexOf('/') + 1)..] : "";
        /// <summary>
        /// An item is written as its drawing and then x, y and z, as in [Tree, 4, 7, 0].
        /// </summary>
        static Vector3 At(Node item) => new(item.Items[1].Float(), item.Items[2].Float(), item.Items[3].Float());
        static Node Children(Node at, IEnumerable<(string, Node)> children) => Made(at, [("children", Made(at, children))]);
        static Node Made(Node at, IEnumerable<(string, Node)> members) => Node.Made(at, members);
        static Node List(Node at, IEnumerable<Node> items) => Node.Made(at, items);
        static Node Numbers(Node at, Vector3 v) => Node.Made(at, v.X, v.Y, v.Z);
        static string LayerOf(Node thing) => thing.Get("layer", static n => n.String(), "");
        /// <summary>
        /// The same measure as Place.Depth, here for whole areas.
        /// </summary>
        static float Sum(Vector3 at) => at.X + at.Y;
    }
}
