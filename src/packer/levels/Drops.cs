/*
 * Turns the colours of a level and its optional "drops" into the JSON from which the game fills a
 * board. Read gives each colour of jelly its weight, then goes through the members: "queue" and
 * "pairs" have forms of their own, and Add spreads every other over weights, limits, rounds and
 * kept numbers. The weights and limits hang in the result from the start and are filled in place,
 * while rounds and kept numbers are attached at the end. An instance serves for one call of Read.
 */
using System.Text.Json.Nodes;
using Brisklume;

namespace Packer;

/// <summary>What falls in on a board: jellies of the level's colours and, beside them, what it lists as "drops". Some is drawn by weight, some comes by a rule.</summary>
sealed class Drops
{
    /// <summary>
    /// The measure for weights in a level: a piece with 500 is drawn half as often as jellies of
    /// one colour.
    /// </summary>
    const int JellyWeight = 1000;

    /// <summary>What is said of one way to come, and of no other.</summary>
    static readonly (string Word, string[] Ways)[] Needs = [("onBoard", ["weight", "keep"]), ("total", ["weight", "every"]), ("whenDone", ["weight"]), ("atOnce", ["every"])];

    readonly JsonArray _weights = [], _limits = [], _rounds = [], _kept = [];
    readonly JsonObject _generator, _manager;
    readonly int[] _colors;

    Drops(int[] colors)
    {
        _colors = colors;
        // A JSON node keeps its identity here: what is added to _limits or _weights later shows up
        // in the result without another step.
        _generator = new() { ["generatorID"] = Board.Generator, ["geneConditionDefault"] = _limits };
        _manager = new() { ["UseNewMethod"] = true, ["itemGenerators"] = new JsonArray(_generator), ["weightedItems"] = _weights };
    }

    /// <summary>One kind of generator, which serves all columns.</summary>
    public static JsonObject Read(int[] colors, Node? drops)
    {
        var all = new Drops(colors);
        foreach (var color in colors) all.AddWeight(new(ItemType.Element, (int)ElementType.Jelly, color), JellyWeight);
        foreach (var (name, key, value) in drops?.Members ?? [])
            if (name == "queue") all.AddQueue(value);
            else if (name == "pairs") all._manager["multiDrop"] = Every(new(), value, "initCount");
            else all.Add(key, value);
        // Attached only when filled, so that a level without such rules has no empty members.
        if (all._rounds.Count > 0) all._generator["geneConditionRound"] = all._rounds;
        if (all._kept.Count > 0) all._generator["geneConditionKeep"] = all._kept;
        return all._manager;
    }

    /// <summary>
    /// The ways don't exclude each other: a piece with "weight", "every" and "keep" gets an entry
    /// for each.
    /// </summary>
    void Add(Node key, Node value)
    {
        var thing = ReadPiece(key, key.String());
        if (thing is { Type: (int)ElementType.Jelly, Color: not (int)ElementColor.MagicMirror })
        {
            // These come already. Firework pillows don't.
            if (!_colors.Contains(thing.Color)) throw key.Error($"'{key.Text}' is none of the level's colours.");
            // Read has given them their weight, so no more than its reduction is left to say.
            value.Allow("whenDone");
        }
        else
        {
            value.Allow("weight", "onBoard", "total", "whenDone", "every", "atOnce", "keep");
            if (value["weight"] == null && value["every"] == null && value["keep"] == null)
                throw key.Error($"'{key.Text}' needs a 'weight', where each colour of jellies has {JellyWeight}, or comes by 'every' or 'keep'.");
            // Stops words that would have no effect: "atOnce" beside "weight" alone is an error,
            // since only the rule for "every" reads it.
            foreach (var (word, ways) in Needs)
                if (value[word] is { } idle && !ways.Any(way => value[way] != null)) throw idle.Error($"'{word}' says nothing without '{string.Join("' or '", ways)}'.");
        }
        if (value["weight"] is { } weight) AddWeights(thing, weight.Int());
        // Limits go with drawing by weight. Jellies of the level's colours have theirs from Read
        // and not from this value, so the type lets them in.
        if (value["weight"] != null || thing.Type == (int)ElementType.Jelly) AddLimit(thing, value);
        if (value["every"] is { } every)
        {
            // Without "atOnce", one piece comes each time.
            var round = Every(new() { ["element"] = ToElement(thing), ["maxSpawnPerRound"] = value["atOnce"]?.Int() ?? 1 }, every, "initCountDown");
            Copy(value, "total", round, "maxSpawnTotal");
            _rounds.Add(round);
        }
        if (value["keep"] is { } keep) AddKept(thing, keep.Int(), value);
    }

    /// <summary>Birds and the like come in the colours of the jellies. Keys choose theirs themselves.</summary>
    void AddWeights(Thing thing, int weight)
    {
        if (thing.Type != (int)ElementType.Key && new ElementPrototype((ElementType)thing.Type, (ElementColor)thing.Color, 0, 1).IsNotSpawnable)
            foreach (var color in _colors) AddWeight(thing with { Color = color }, Math.Max(1, weight / _colors.Length));
        else AddWeight(thing, weight);
    }

    void AddWeight(Thing thing, int weight) => _weights.Add(new JsonObject { ["element"] = ToElement(thing), ["weight"] = weight });

    void AddLimit(Thing thing, Node value)
    {
        var limit = new JsonObject { ["element"] = ToElement(thing) };
        Copy(value, "onBoard", limit, "maxLimit");
        Copy(value, "total", limit, "maxSpawnTotal");
        Copy(value, "whenDone", limit, "reductionRate");
        // The element is always in it, so a count of one means that no limit was given.
        if (limit.Count > 1) _limits.Add(limit);
    }

    /// <summary>Of carpet what is laid counts, too.</summary>
    void AddKept(Thing thing, int keep, Node value)
    {
        if (thing.Type == (int)ElementType.RedCarpetRolls)
        {
            _generator["geneRedCarpetRolls"] = true;
            // "keep" counts rolls, but this member counts carpet, hence the factor. It is set on
            // the manager for the whole board, so no entry in _kept follows.
            _manager["minRedCarpetOnBoard"] = keep * GenerateConditionRedCarpetRolls.RED_CARPET_COUNT_OF_ROLL;
            _manager["continuesRedCarpetRollsStop"] = true;
            return;
        }
        var kept = new JsonObject { ["element"] = ToElement(thing), ["minOnBoard"] = keep };
        // Here "onBoard" bounds the same rule from above; AddLimit reads it only for pieces that
        // are drawn by weight.
        Copy(value, "onBoard", kept, "maxOnBoard");
        _kept.Add(kept);
    }

    /// <summary>"[Key, 7 Jelly]": a key, then seven jellies of any colour.</summary>
    void AddQueue(Node pieces)
    {
        var queue = new JsonArray();
        foreach (var item in pieces.Items)
        {
            var words = item.String().Split(' ', 2);
            // "7 Jelly" splits into a number and a name. "Key", or a name of several words that
            // doesn't begin with a number, is read whole and comes once.
            var isCounted = int.TryParse(words[0], out var count) && words.Length == 2;
            var piece = ReadPiece(item, isCounted ? words[1] : item.String());
            // Builds a new element each time, because a JSON node can have only one parent.
            for (var i = 0; i < (isCounted ? count : 1); i++) queue.Add(ToElement(piece));
        }
        _generator["geneConditionPresetQueue"] = new JsonObject { ["presetQueue"] = queue, ["cycleTimes"] = 1 };
    }

    /// <summary>After every so many swaps, from the first on.</summary>
    static JsonObject Every(JsonObject rule, Node every, string first)
    {
        // With 3, the first count and both ends of the interval are 3, which leaves nothing to
        // chance. The caller names the member for the first count, since pairs and rounds call it
        // differently.
        if (every.Int() is not (> 0 and var swaps)) throw every.Error("It comes after one swap at least.");
        (rule[first], rule["minInterval"], rule["maxInterval"]) = (new JsonArray(swaps), swaps, swaps);
        return rule;
    }

    static void Copy(Node from, string word, JsonObject to, string member)
    {
        // A word that isn't given leaves the member out, which is not the same as writing 0.
        if (from[word] is { } number) to[member] = number.Int();
    }

    static Thing ReadPiece(Node at, string name)
    {
        var thing = Thing.Read(at, name);
        // Thing.Read also knows things of other layers of a cell; those are refused here, with the
        // place in the source.
        return thing.Kind == ItemType.Element ? thing : throw at.Error($"Only pieces fall in; '{name}' is none.");
    }

    static JsonObject ToElement(Thing thing)
    {
        var element = new JsonObject { ["type"] = thing.Type };
        // Colour 0 means none and is left out, as the legend does for its jellies.
        if (thing.Color != 0) element["color"] = thing.Color;
        return element;
    }
}
