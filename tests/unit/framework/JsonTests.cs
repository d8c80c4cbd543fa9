/*
 * Checks the JSON reader, writer and value wrapper. Most tests read a text, perhaps change the
 * result, and compare what is written back, so reader and writer are tested together. The flag of
 * Deserialize decides whether a malformed text throws or gives null, though some errors throw
 * either way.
 */
using WqKit;

namespace FrameworkTests;

public class JsonTests : StageTest
{
    enum Mood { Merry }

    /// <summary>
    /// The reader forgives missing and surplus commas, a missing value, comments, an unclosed
    /// string and text after the end. A member given twice keeps its first place and takes its last
    /// value, and an unknown escape such as \q is dropped.
    /// </summary>
    [Theory]
    [InlineData("""{"a":1,"b":[true,null,-0.5],"c":{}}""", """{"a":1,"b":[true,null,-0.5],"c":{}}""")]
    [InlineData("[1,]", "[1]")]
    [InlineData("[,1 2]", "[1,2]")]
    [InlineData("""{"a":1 "b":,"a":3,}""", """{"a":3,"b":null}""")]
    [InlineData("# a comment\n{ /more\n\"a\" : 5.0 # and here\n}", """{"a":5}""")]
    [InlineData("[.5, 1.5e3, 1E-05, 007]", "[0.5,1500,1E-05,7]")]
    [InlineData("\"\\u00e9\\q\\n\\/\"", "\"\\u00e9\\n/\"")]
    [InlineData("\"open", "\"open\"")]
    [InlineData("{} and so on", "{}")]
    [InlineData("null", "null")]
    public void Reads_leniently_and_writes_compactly(string text, string written) =>
        Assert.Equal(written, WqJSON.Serialize(WqJSON.Deserialize(text, false), true));

    /// <summary>
    /// The message gives line and column, counted from 1, and then that line of the text. A wrong
    /// word is read to its end first, so True in the second line is reported at column 9, just
    /// after it.
    /// </summary>
    [Theory]
    [InlineData("", "Invalid JSON: json string is null or empty.")]
    [InlineData("   ", "Invalid JSON: (1:4)    ")]
    [InlineData("{\"a\" 1}", "Invalid JSON: (1:6) {\"a\" 1}")]
    [InlineData("{\n\"a\":True}", "Invalid JSON: (2:9) \"a\":True}")]
    [InlineData("{\"a\":1", "Invalid JSON: (1:7) {\"a\":1")]
    [InlineData("[:]", "Invalid JSON: (1:2) [:]")]
    public void Says_where_a_text_is_wrong(string text, string message)
    {
        Assert.Equal(message, Assert.Throws<WqJSONException>(() => WqJSON.Deserialize(text, false)).Message);
        // With errors omitted nothing half-read is handed out: the 1 in the unclosed object had
        // been read, and still "a" can't be found.
        Assert.True(WqJSON.Deserialize(text, true)?.Get("a") == null);
    }

    /// <summary>
    /// These throw even when errors are to be omitted, so a damaged number can't pass for an absent
    /// one. "1e5" is among them, since an exponent is accepted only after a decimal point.
    /// </summary>
    [Theory]
    [InlineData("1e5"), InlineData("12abc"), InlineData("-"), InlineData("1.2.3"), InlineData("1.0e999"), InlineData("99999999999999999999"), InlineData("\"\\u12x4\""), InlineData("\"\\u12")]
    public void A_number_or_escape_that_cannot_be_read_is_never_omitted(string text) =>
        Assert.Throws<WqJSONException>(() => WqJSON.Deserialize(text, true));

    [Fact]
    public void Nesting_has_an_end()
    {
        Assert.NotNull(WqJSON.Deserialize(new string('[', 512) + new string(']', 512), false));
        // Without a limit, recursion this deep could overflow the stack, which can't be caught in
        // .NET and ends the process.
        Assert.Throws<WqJSONException>(() => WqJSON.Deserialize(new string('[', 100_000), false));
        Assert.Null(WqJSON.Deserialize(new string('[', 100_000), true));
    }

    [Fact]
    public void Writes_every_kind_of_value()
    {
        // JSON has no NaN, so it is written as 0. A whole double loses its point, and an enum is
        // written by name.
        var all = new object?[] { 0.1f, 0.00001, 3.0, 1e20, Mood.Merry, 'x', (byte)7, new Dictionary<int, bool> { [4] = true }, "a\"\\\u0001é", double.NaN, null };
        Assert.Equal("""[0.1,1E-05,3,1E+20,"Merry","x",7,{"4":true},"a\"\\\u0001\u00e9",0,null]""", WqJSON.Serialize(all, true));
        Assert.Equal("\"é\"", WqJSON.Serialize("é", false));
        // The quotient is compared because the numbers range from the largest double to the
        // smallest, where no fixed difference would suit them all.
        foreach (var number in new[] { double.MaxValue, double.MinValue, double.Epsilon, float.MaxValue, 1 / 3.0 })
            Assert.Equal(1, number / WqJSON.Deserialize(WqJSON.Serialize(number, true), false)!.d, 1e-6);
        Assert.Single(Errors);
    }

    [Fact]
    public void Readings_convert_or_fail()
    {
        var json = WqJSON.Deserialize("""{"i":12,"f":2.5,"t":"34","y":true,"n":null,"big":5000000000,"d":{}}""", false)!;
        // Numbers, digits in a text and truth values all convert to int. What can't be converted
        // throws, with a different exception for too large, unreadable and wrong kind.
        Assert.Equal((12, 2, 34, 1, 0), (json["i"]!.i, json["f"]!.i, json["t"]!.i, json["y"]!.i, json.GetInt("n", 0)));
        Assert.Equal(("12", "2.5", "True"), (json["i"]!.s, json["f"]!.s, json["y"]!.s));
        Assert.True(json["i"]!.b && json["y"]!.b);
        Assert.Throws<OverflowException>(() => json["big"]!.i);
        Assert.Throws<FormatException>(() => new WqJSONObject("x").i);
        Assert.Throws<InvalidCastException>(() => json["d"]!.i);
        Assert.Equal((9, 9), (json.GetInt("n", 9), json.GetInt("none", 9)));
        // A wrapper around null compares equal to null, just like a missing member. Otherwise ==
        // doesn't look at the values; Equals does, and it tells a long from a double.
        Assert.True(json["n"] == null && json["none"] == null && new WqJSONObject(null) == null && json["i"] != null);
        Assert.False(WqJSON.Deserialize("1", false) == WqJSON.Deserialize("1", false));
        Assert.True(WqJSON.Deserialize("1", false)!.Equals(WqJSON.Deserialize("1", false)));
        Assert.False(new WqJSONObject(1L).Equals(new WqJSONObject(1.0)));
    }

    [Fact]
    public void Members_keep_their_places_and_lists_grow()
    {
        var json = WqJSON.Deserialize("""{"a":1,"b":2,"c":3}""", false)!;
        json.ChangeKeyName("b", "x");
        json.Add("c", "new");
        Assert.Equal("""{"a":1,"x":2,"c":"new"}""", json.ToString());
        // Freed places are filled again, the last freed first: "d" takes the place of "x", "e"
        // that of "a", and "f" goes to the end.
        json.Remove("a");
        json.Remove("x");
        foreach (var name in new[] { "d", "e", "f" }) json.Add(name, 0);
        Assert.Equal(["e", "d", "c", "f"], json.dict!.Keys);
        var list = WqJSONObject.CreateList();
        // Setting beyond the end fills the gap with nulls, while removing beyond the end does
        // nothing.
        list.Set(2, 5);
        list.Add("end");
        list.RemoveAt(9);
        Assert.Equal("""[null,null,5,"end"]""", list.ToString());
        Assert.Equal((4, -1), (list.count, new WqJSONObject("text").count));
        var copy = json.Clone()!;
        copy.Add("d", 9);
        Assert.Equal((0, 9), (json.GetInt("d", 1), copy.GetInt("d", 0)));
    }

    [Fact]
    public void Many_members_behave_like_few()
    {
        // The names n0 to n9 come twice, so 40 entries make 30 members, and n5 ends with 35. The
        // count is meant to show that a larger object keeps the same rules.
        var json = WqJSON.Deserialize("{" + string.Concat(Enumerable.Range(0, 40).Select(i => $"\"n{i % 30}\":{i},")) + "}", false)!;
        Assert.Equal((30, 35, 29), (json.count, json.GetInt("n5", 0), json.GetInt("n29", 0)));
        Assert.Same(json["n7"], json["n7"]);
        for (var i = 0; i < 29; i++) json.Remove("n" + i);
        // The place of n28 was freed last, so "new" goes there, before n29.
        json.Add("new", null);
        Assert.Equal("""{"new":null,"n29":29}""", json.ToString());
    }

    [Fact]
    public void No_text_makes_the_reader_hang_or_crash()
    {
        var random = new Random(4);
        const string letters = "{}[]:,\"\\u#/ 01.eE-+tfn\n";
        for (var i = 0; i < 20_000; i++)
        {
            var text = string.Create(random.Next(1, 40), random, (span, r) =>
            {
                foreach (ref var c in span) c = letters[r.Next(letters.Length)];
            });
            // Just WqJSONException is caught; anything else escapes and fails the test. It has to
            // be caught in both modes, as a bad number throws in either.
            foreach (var omit in new[] { true, false })
                try { WqJSON.Deserialize(text, omit); }
                catch (WqJSONException) { }
        }
    }
}
