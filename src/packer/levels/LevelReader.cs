using System.Text.Json.Nodes;
using Brisklume;
using WqKit;

namespace Packer;

/// <summary>Turns a written level into what the game reads: the level itself, and the boards on which it can be played.</summary>
static class LevelReader
{
    /// <summary>Members of a level that go over as they are.</summary>
    static readonly string[] Plain = ["diff", "starScores", "items", "props", "startProps", "isShowDirection", "keepBombsToNextBoard"];

    const int Weight = 1000, FewestColors = 3;

    public static (JsonObject Level, JsonArray Seeds) Read(int id, Node at, Node node)
    {
        node.Allow(["moves", "targets", "colors", "drops", "gifts", "fish", "legend", "board", "boards", "grid", "seed", .. Plain]);
        var level = new JsonObject { ["id"] = id, ["moves"] = ReadMoves(Needed("moves")), ["targets"] = ReadTargets(Needed("targets")) };
        foreach (var name in Plain)
            if (node[name] is { } value) level[name] = Json.ToJson(value);

        var colors = ReadColors(Needed("colors"));
        var legend = new Legend(node["legend"]);
        var seeds = new JsonArray();
        foreach (var board in node["boards"]?.Items ?? [Needed("board")])
        {
            var seed = new JsonObject
            {
                ["id"] = id * 10 + seeds.Count + 1,
                ["initUnmatch"] = new JsonArray([.. colors.Select(c => new JsonObject { ["color"] = c, ["weight"] = Weight })]),
                ["itemGeneratorManager"] = Drops.Read(colors, node["drops"]),
                ["grids"] = new JsonArray(Board.Read(board, legend, node["grid"])),
            };
            if (node["gifts"] is { } gifts) ReadGifts(gifts, seed);
            if (node["fish"] is { } fish) seed["fishTargetFinder"] = ReadFish(fish);
            seeds.Add(Json.Merge(seed, node["seed"]));
        }
        foreach (var target in level["targets"]!.AsArray())
            if (CountsBlows(target!, seeds)) target!["blows"] = true;
        if (node["diff"] is { } diff) CheckSeeds(diff, [.. seeds.Select(s => (int)s!["id"]!)]);
        return (level, seeds);

        Node Needed(string name) => node[name] ?? throw at.Error($"Level {id} has no '{name}'.");
    }

    /// <summary>The level with its boards, as the game has it.</summary>
    public static LevelConfig ReadConfig(int id, Node at, Node node)
    {
        var (level, seeds) = Read(id, at, node);
        level["seeds"] = seeds;
        return new(WqJSON.Deserialize(level.ToJsonString(), false)!);
    }

    static int ReadMoves(Node node) => node.Int() is > 0 and var moves ? moves : throw node.Error("Without a move nobody can win.");

    /// <summary>"[Square, Cross]" are the special pieces of which gifts bring one, each as often.</summary>
    static void ReadGifts(Node gifts, JsonObject seed)
    {
        var pieces = gifts.Items.Select(static kind => new JsonObject
        {
            ["type"] = (int)ElementType.Bomb, ["subType"] = Thing.ReadName(kind, typeof(BombType), kind.String()), ["weight"] = Weight,
            // Special pieces have no colour, whichever is drawn.
            ["useCustom"] = true, ["colorWeight"] = new JsonArray(Weight),
        });
        seed["generators"] = new JsonArray(new JsonObject { ["id"] = Board.Generator, ["isGift"] = true, ["elements"] = new JsonArray([.. pieces]) });
        seed["levelGenerator"] = new JsonObject();
    }

    /// <summary>"first: Umbrella" is what fish go for before all else, and with "mostWanted: true" they help where most is missing.</summary>
    static JsonObject ReadFish(Node fish)
    {
        fish.Allow("first", "mostWanted");
        var made = new JsonObject { ["priorityBasedOnRemainNum"] = fish["mostWanted"] is { } wanted && wanted.Bool() };
        if (fish["first"] is { } first)
            made[Thing.Read(first) switch
            {
                { Kind: ItemType.Element } => "forcedElementType",
                { Kind: ItemType.Obstacle } => "forcedObstacleType",
                _ => throw first.Error($"Fish prefer a piece or what holds one; '{first.Text}' is neither."),
            }] = Thing.Read(first).Type;
        return made;
    }

    /// <summary>"3:11,12;13" chooses among the boards by their numbers: up to the second attempt one of the first two, then the third.</summary>
    static void CheckSeeds(Node diff, int[] known)
    {
        foreach (var seed in diff.String().Split(';').SelectMany(segment => segment[(segment.IndexOf(':') + 1)..].Split(',')))
            if (!int.TryParse(seed, out var number) || !known.Contains(number)) throw diff.Error($"There is no board '{seed}'; there are {string.Join(", ", known)}.");
    }

    /// <summary>"Jelly Red: 10" for each; a number of 0 is counted while the level is played.</summary>
    static JsonArray ReadTargets(Node node)
    {
        if (node.Members.Count == 0) throw node.Error("A level has at least one target, such as 'Jelly Red: 10'.");
        return new([.. node.Members.Select(member =>
        {
            var thing = Thing.Read(member.Key);
            return new JsonObject { ["type"] = (int)thing.Kind, ["subType"] = thing.Type, ["color"] = thing.Color, ["num"] = member.Value.Int() };
        })]);
    }

    /// <summary>Whether there are fewer things than the number says, since some take several blows. A well takes as many as one likes.</summary>
    static bool CountsBlows(JsonNode target, JsonArray seeds)
    {
        var (kind, type) = ((ItemType)(int)target["type"]!, (int)target["subType"]!);
        if (kind == ItemType.Element && Engine.CountsOnce((ElementType)type)) return false;
        var layer = LayerNames.Layers.FirstOrDefault(layer => layer.Value.Kind == kind).Key;
        return layer != null && seeds.SelectMany(static seed => seed!["grids"]!.AsArray()).SelectMany(static grid => grid!["cells"]!.AsArray())
            .Any(cell => cell?[layer] is { } thing && (int)thing["type"]! == type && (thing["hp"] is { } hp && (int)hp > 1 || kind == ItemType.Element && type == (int)ElementType.EndlessWell));
    }

    static int[] ReadColors(Node node) => node.Items.Count >= FewestColors
        ? [.. node.Items.Select(Thing.ReadColor)]
        : throw node.Error($"A board needs at least {FewestColors} colours, or nothing can be swapped.");
}
