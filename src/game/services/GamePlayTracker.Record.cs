/*
 * Turns the held record into JSON and back. GetJSONData writes the level's values, the grid states
 * and the operations; ParseJSONData reads them, and ReadLast feeds it from the file. Lists are
 * stored as dictionaries with numbered keys, which Key builds and Numbered walks through. Names,
 * enum numbers and the byte order of the grid appear on both sides, so a change to one side needs
 * the same change on the other, and records already written must still be readable.
 */
using System.Buffers.Binary;
using System.Globalization;
using WqKit;

namespace Brisklume;

// The record as it is written down, and read again.
public sealed partial class GamePlayTracker
{
    const int WordSize = sizeof(ulong);

    public WqJSONObject GetJSONData()
    {
        // Enums are written as numbers here and below, so renaming a member does no harm to old
        // records, but renumbering does.
        var json = Members(("row", GridRangeRow), ("col", GridRangeCol), ("r", (int)Result), ("g", groudId), ("s", seedId));
        var states = WqJSONObject.CreateDict();
        for (var i = 0; i < ReplayDataGridState.Count; i++) states.Add(Key("gridState", i), Written(ReplayDataGridState[i]));
        json.Add("gridStateDict", states);
        var operations = WqJSONObject.CreateDict();
        for (var i = 0; i < ReplayDataOperation.Count; i++)
        {
            var o = ReplayDataOperation[i];
            operations.Add(Key("operation", i), Members(("OperType", (int)o.OperType), ("r1", o.r1), ("c1", o.c1), ("r2", o.r2), ("c2", o.c2),
                ("success", o.success), ("r", o.roundId), ("p", (int)o.propIdx), ("t", o.time)));
        }
        json.Add("operationDict", operations);
        json.Add("level", Level);
        json.Add("chance", Chance);
        return json;
    }

    static WqJSONObject Written(GridStateItem state)
    {
        // The collect and ta entries are later added to this same dictionary, beside r, t and
        // state. Their prefixes keep them apart, as in collect0 and ta0.
        var json = Members(("r", state.roundId), ("t", state.time), ("state", Convert.ToBase64String(BytesOf(state.State))));
        for (var i = 0; i < state.collection.Count; i++)
        {
            var c = state.collection[i];
            json.Add(Key("collect", i), Members(("r", c.row), ("c", c.col), ("rs", c.rowSpan), ("cs", c.colSpan), ("t", c.type)));
        }
        for (var i = 0; i < state.targets.Count; i++)
        {
            var t = state.targets[i];
            json.Add(Key("ta", i), Members(("t", (int)t.type), ("st", t.subType), ("c", (int)t.color), ("nr", t.numReq), ("ne", t.numElim)));
        }
        json.Add("swNum", state.swapable.Count);
        // A flat list with the column before the row: (2, 5) and (3, 1) become 2, 5, 3, 1. Read
        // takes them off in the same order.
        var pairs = WqJSONObject.CreateList();
        foreach (var (col, row) in state.swapable)
        {
            pairs.Add(col);
            pairs.Add(row);
        }
        json.Add("swData", pairs);
        return json;
    }

    static WqJSONObject Members(params ReadOnlySpan<(string Name, object Value)> members)
    {
        var json = WqJSONObject.CreateDict();
        foreach (var (name, value) in members) json.Add(name, value);
        return json;
    }

    /// <summary>
    /// Counts from 0 without padding, so the third operation is operation2.
    /// </summary>
    static string Key(string name, int index) => name + index.ToString(CultureInfo.InvariantCulture);

    /// <summary>The low half of each word begins with its highest byte, the high half with its lowest.</summary>
    static byte[] BytesOf(ulong[] words)
    {
        var bytes = new byte[words.Length * WordSize];
        for (var i = 0; i < words.Length; i++)
        {
            // The word 0x0102030405060708 becomes 05 06 07 08 04 03 02 01: first the low half from
            // its highest byte, then the high half from its lowest.
            BinaryPrimitives.WriteUInt32BigEndian(bytes.AsSpan(i * WordSize), (uint)words[i]);
            BinaryPrimitives.WriteUInt32LittleEndian(bytes.AsSpan(i * WordSize + 4), (uint)(words[i] >> 32));
        }
        return bytes;
    }

    /// <summary>Takes up the record of the last level that has ended, perhaps in an earlier run.</summary>
    public bool ReadLast() => ParseJSONData(StringUtil.DeserializeFromStringToWqJson(FileUtil.SafeReadAllText(File)));

    /// <summary>Puts a record in the place of the one that is held. One that lacks something changes nothing.</summary>
    public bool ParseJSONData(WqJSONObject? json)
    {
        // Only row, col and r are required; whatever else is missing gets a default below, except
        // the bytes of a grid state.
        if (json is not { isDict: true } || !json.TryGet("row", out var rows) || !json.TryGet("col", out var cols) || !json.TryGet("r", out var result)) return false;
        var states = new List<GridStateItem>();
        // The states are gathered in a local list first, since a bad one must end the reading
        // before any member has been changed.
        foreach (var item in Numbered(json.Get("gridStateDict"), "gridState"))
        {
            if (Read(item) is not { } state) return false;
            states.Add(state);
        }
        // From here on nothing refuses the record. A refused one leaves a running tracking alone.
        _bTracking = false;
        (GridRangeRow, GridRangeCol, Result) = (rows.i, cols.i, (GameResult)result.i);
        (groudId, seedId, Level, Chance) = (json.GetInt("g", groudId), json.GetInt("s", seedId), json.GetInt("level", 0), json.GetInt("chance", 0));
        ReplayDataGridState = states;
        // A missing member of an operation counts as 0 or false and doesn't refuse the record.
        ReplayDataOperation = [.. Numbered(json.Get("operationDict"), "operation").Select(static o => new OperationItem((OperationType)o.GetInt("OperType", 0),
            o.GetInt("r1", 0), o.GetInt("c1", 0), o.GetInt("r2", 0), o.GetInt("c2", 0), o.GetBool("success", false), o.GetInt("r", 0), (PropsType)o.GetInt("p", 0), o.GetLong("t", 0)))];
        return true;
    }

    /// <summary>The first gap ends them.</summary>
    static IEnumerable<WqJSONObject> Numbered(WqJSONObject? json, string name)
    {
        // With item0, item1 and item3 only the first two come out. A missing dictionary gives
        // none, so a record without states or operations is accepted.
        for (var i = 0; json?.Get(Key(name, i)) is { isDict: true } item; i++) yield return item;
    }

    static GridStateItem? Read(WqJSONObject json)
    {
        var state = new GridStateItem { roundId = json.GetInt("r", 0), time = json.GetLong("t", 0) };
        // The size comes from the array that a new GridStateItem brings along, so a record has to
        // fit the present grid size.
        var bytes = new byte[state.State.Length * WordSize];
        // Fails for text that isn't Base64 and for more bytes than the buffer holds; the count
        // catches too few. Only the exact length passes.
        if (!Convert.TryFromBase64String(json.GetString("state", ""), bytes, out var count) || count < bytes.Length) return null;
        // Reverses BytesOf. The cast to ulong must come before the shift, as shifting a uint by 32
        // would leave it unchanged and mix the halves.
        for (var i = 0; i < state.State.Length; i++)
            state.State[i] = BinaryPrimitives.ReadUInt32BigEndian(bytes.AsSpan(i * WordSize)) | (ulong)BinaryPrimitives.ReadUInt32LittleEndian(bytes.AsSpan(i * WordSize + 4)) << 32;
        // Spans default to 1, a single cell, and the other values to 0.
        foreach (var c in Numbered(json, "collect")) state.collection.Add(new(c.GetInt("r", 0), c.GetInt("c", 0), c.GetInt("rs", 1), c.GetInt("cs", 1), c.GetInt("t", 0)));
        foreach (var t in Numbered(json, "ta"))
            state.targets.Add(new((ItemType)t.GetInt("t", 0), t.GetInt("st", 0), (ElementColor)t.GetInt("c", 0), t.GetInt("nr", 0), t.GetInt("ne", 0)));
        // Stops before a last number that has no partner.
        if (json.Get("swData") is { } pairs)
            for (var i = 0; i + 1 < pairs.count; i += 2) state.swapable.Add((pairs.Get(i)?.i ?? 0, pairs.Get(i + 1)?.i ?? 0));
        return state;
    }
}
