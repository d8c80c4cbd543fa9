/*
 * Reads one JSON value from a span in a single pass by recursive descent. Parse asks NextToken
 * what comes next, ParseValue turns that token into a WqJSONValue, and ParseObject and ParseArray
 * call both again for what they hold. The methods share _at, the place reached; a token that
 * NextToken leaves in the text must be consumed by the method that handles it. Syntax errors go
 * through Fail, which either throws or returns NONE, and on NONE the readers give up with an empty
 * value.
 */
using System.Buffers;
using System.Globalization;
using System.Text;

namespace WqKit;

public static partial class WqJSON
{
    /// <summary>
    /// All progress is kept in the struct's own fields, so one parse must stay with one variable: a
    /// copy would go on from its own _at while sharing the arrays.
    /// </summary>
    public ref struct Parser
    {
        /// <summary>Deeper nesting is no table of ours, and would exhaust the stack.</summary>
        const int MaxDepth = 512;

        enum TOKEN { NONE, COMMENTS, CURLY_OPEN, CURLY_CLOSE, SQUARED_OPEN, SQUARED_CLOSE, COLON, COMMA, STRING, NUMBER, TRUE, FALSE, NULL }

        static readonly SearchValues<char> WordBreak = SearchValues.Create(" \t\n\r{}[],:\"");
        static readonly SearchValues<char> LineBreak = SearchValues.Create("\n\r");
        static readonly SearchValues<char> StringBreak = SearchValues.Create("\"\\");

        readonly ReadOnlySpan<char> jsonString;
        readonly bool omitError;
        /// <summary>
        /// One name for each slot, picked by the hash in ParseName; the size must fit the mask 255
        /// there.
        /// </summary>
        readonly string?[] _names = new string?[256];
        /// <summary>
        /// Made at the first escape and then used again; strings without escapes are cut straight
        /// from the text.
        /// </summary>
        StringBuilder? strBuff;
        /// <summary>
        /// _at is the index of the next unread character and must not pass the length of the text,
        /// because slicing from beyond it raises. _depth counts the objects and arrays that are
        /// open.
        /// </summary>
        int _at, _depth;

        /// <summary>Members of the objects that are being read, so that each object gets room for just what it has.</summary>
        WqJSONDict.Member[] _open = new WqJSONDict.Member[64];
        /// <summary>
        /// How many entries of _open are in use; the rest is left over from objects already closed.
        /// </summary>
        int _opened;

        Parser(ReadOnlySpan<char> text, bool omit)
        {
            jsonString = text;
            omitError = omit;
        }

        public static WqJSONObject? Parse(ReadOnlySpan<char> jsonString, bool omitError)
        {
            using var garbage = new CollectAtOnce(jsonString.Length);
            var parser = new Parser(jsonString, omitError);
            var value = parser.ParseValue(parser.NextToken());
            // A JSON null and a text given up on both end here as null.
            return value.Ref is null ? null : new(value);
        }

        /// <summary>
        /// Returns only when errors are omitted, so whatever follows a call to Fail runs in that
        /// mode alone.
        /// </summary>
        TOKEN Fail()
        {
            if (omitError) return TOKEN.NONE;
            throw new WqJSONException("Invalid JSON: " + Place());
        }

        /// <summary>Line, column and the text around the place that has been reached.</summary>
        readonly string Place()
        {
            // Lines and columns count from 1, and \r\n is one break. In "ab\ncd" with _at at 4,
            // the break at 2 makes start 3, so the place is (2:2).
            var (line, start) = (1, 0);
            for (var i = 0; i < _at; i++)
            {
                if (jsonString[i] is not ('\n' or '\r')) continue;
                if (jsonString[i] == '\r' && i + 1 < _at && jsonString[i + 1] == '\n') i++;
                line++;
                start = i + 1;
            }
            // Shows up to ten characters on either side, but nothing from the lines before or
            // after.
            var from = Math.Max(start, _at - 10);
            var end = jsonString[_at..].IndexOfAny(LineBreak);
            var to = end is >= 0 and <= 10 ? _at + end : Math.Min(_at + 10, jsonString.Length);
            return $"({line}:{_at - start + 1}) {jsonString[from..to]}";
        }

        /// <summary>Consumes commas, closing brackets and words; everything else is left for whoever reads it.</summary>
        TOKEN NextToken()
        {
            while (_at < jsonString.Length && jsonString[_at] is (' ' or '\t' or '\n' or '\r')) _at++;
            // Whoever asks for a token still needs one, so the end of the text is an error here.
            if (_at >= jsonString.Length) return Fail();
            switch (jsonString[_at])
            {
                case '"': return TOKEN.STRING;
                case '#' or '/': return TOKEN.COMMENTS;
                case '-' or '.' or (>= '0' and <= '9'): return TOKEN.NUMBER;
                case ':': return TOKEN.COLON;
                case '[': return TOKEN.SQUARED_OPEN;
                case '{': return TOKEN.CURLY_OPEN;
                case ',': _at++; return TOKEN.COMMA;
                case ']': _at++; return TOKEN.SQUARED_CLOSE;
                case '}': _at++; return TOKEN.CURLY_CLOSE;
            }
            // Each character of WordBreak is handled above, so the word has at least one
            // character, and an unknown one is consumed even if it fails.
            return Word() switch
            {
                "true" => TOKEN.TRUE,
                "false" => TOKEN.FALSE,
                "null" => TOKEN.NULL,
                _ => Fail(),
            };
        }

        ReadOnlySpan<char> Word()
        {
            var rest = jsonString[_at..];
            var length = rest.IndexOfAny(WordBreak);
            if (length < 0) length = rest.Length;
            _at += length;
            return rest[..length];
        }

        /// <summary>
        /// Stops in front of the line break, which NextToken then skips as a blank. At the end of
        /// the text the next token fails.
        /// </summary>
        void SkipComment()
        {
            var length = jsonString[_at..].IndexOfAny(LineBreak);
            _at = length < 0 ? jsonString.Length : _at + length;
        }

        WqJSONValue ParseValue(TOKEN token)
        {
            while (token == TOKEN.COMMENTS)
            {
                SkipComment();
                token = NextToken();
            }
            switch (token)
            {
                case TOKEN.STRING: return new(ParseString());
                case TOKEN.NUMBER: return ParseNumber();
                case TOKEN.TRUE: return new(true);
                case TOKEN.FALSE: return new(false);
                case TOKEN.CURLY_OPEN or TOKEN.SQUARED_OPEN:
                    // 512 levels are read, the 513th is refused. The count isn't taken back then,
                    // since TooDeep ends the whole reading.
                    if (++_depth > MaxDepth) return TooDeep();
                    var value = token == TOKEN.CURLY_OPEN ? ParseObject() : ParseArray();
                    _depth--;
                    return value;
                default: return default;
            }
        }

        /// <summary>Gives up on the whole text: what is nested so deep can't be skipped either.</summary>
        WqJSONValue TooDeep()
        {
            Fail();
            // With nothing left to read, each enclosing object or array gets NONE from NextToken
            // and returns empty too.
            _at = jsonString.Length;
            return default;
        }

        WqJSONValue ParseObject()
        {
            _at++;
            // _open works as a stack shared by nested objects. In {"a":1,"b":{"c":2}} the inner
            // object starts at 1 behind a, puts c there and drops it again; then b takes place 1,
            // and the outer object finds a and b side by side.
            var first = _opened;
            while (true)
            {
                switch (NextToken())
                {
                    case TOKEN.NONE: return Drop(first);
                    case TOKEN.COMMENTS: SkipComment(); continue;
                    case TOKEN.COMMA: continue;
                    case TOKEN.CURLY_CLOSE:
                        // The dictionary copies the members, so their places can be used again. Of
                        // two with one name, the later value lands in the earlier one's place.
                        var members = new WqJSONDict(_open.AsSpan(first, _opened - first));
                        Drop(first);
                        return new(members);
                }
                var name = ParseName();
                // A comment between name and colon fails here, while one behind the colon is
                // skipped by ParseValue.
                if (NextToken() != TOKEN.COLON)
                {
                    Fail();
                    return Drop(first);
                }
                _at++;
                var value = ParseValue(NextToken());
                if (_opened == _open.Length) Array.Resize(ref _open, _opened * 2);
                _open[_opened++] = new(name, value);
            }
        }

        WqJSONValue Drop(int first)
        {
            _opened = first;
            return default;
        }

        WqJSONValue ParseArray()
        {
            _at++;
            var elements = new List<WqJSONObject?>();
            while (true)
            {
                var token = NextToken();
                switch (token)
                {
                    case TOKEN.NONE: return default;
                    case TOKEN.COMMENTS: SkipComment(); continue;
                    case TOKEN.COMMA: continue;
                    case TOKEN.SQUARED_CLOSE: return new(elements);
                    case TOKEN.COLON:
                        // Nobody would ever consume it.
                        Fail();
                        // In lenient mode the enclosing reader goes on from here and must not meet
                        // the same colon again.
                        _at++;
                        return default;
                }
                var value = ParseValue(token);
                // An element that holds nothing is stored as a null reference, not as a wrapper
                // around nothing.
                elements.Add(value.Ref is null ? null : new(value));
            }
        }

        /// <summary>Names come again and again in a table; those that came lately are taken once more.</summary>
        string ParseName()
        {
            // NextToken has already consumed a word that stands where a name should. After "{true"
            // _at is the length of the text, and one more would be out of range.
            var rest = jsonString[Math.Min(_at + 1, jsonString.Length)..];
            var end = rest.IndexOfAny(StringBreak);
            // With an escape or no closing quote the name can't be cut out as it stands; _at
            // hasn't moved yet, so ParseString starts at the same place.
            if (end < 0 || rest[end] != '"') return ParseString();
            var name = rest[..end];
            _at += end + 2;
            // The hash below needs a first and a last character.
            if (name.IsEmpty) return "";
            // Only first character, last character and length count: "id" gives (105 * 31 + 100) *
            // 31 + 2 = 104007, and & 255 makes it slot 71. Different names may share a slot, so
            // the whole name is compared, and a newcomer replaces the old one.
            ref var known = ref _names[(name[0] * 31 + name[^1]) * 31 + name.Length & 255];
            return name.SequenceEqual(known) ? known! : known = name.ToString();
        }

        /// <summary>Reads behind the opening character, whatever it is, up to the closing quote or the end of the text.</summary>
        string ParseString()
        {
            _at = Math.Min(_at + 1, jsonString.Length);
            strBuff?.Clear();
            while (true)
            {
                var rest = jsonString[_at..];
                var end = rest.IndexOfAny(StringBreak);
                if (end < 0) end = rest.Length;
                _at = Math.Min(_at + end + 1, jsonString.Length);
                // The end of the text is tested first, as rest[end] would be out of range there. A
                // string without its closing quote is taken up to the end, without an error.
                if (end == rest.Length || rest[end] == '"')
                {
                    // An empty buffer means that nothing came before this stretch, so it is the
                    // whole string.
                    if (strBuff is not { Length: > 0 }) return rest[..end].ToString();
                    return strBuff.Append(rest[..end]).ToString();
                }
                strBuff ??= new();
                strBuff.Append(rest[..end]);
                if (_at >= jsonString.Length) return strBuff.ToString();
                Unescape(jsonString[_at++]);
            }
        }

        /// <summary>
        /// Called with _at just behind the escape letter. A letter that isn't listed adds nothing,
        /// so both it and its backslash vanish.
        /// </summary>
        void Unescape(char escape)
        {
            switch (escape)
            {
                case '"' or '\\' or '/': strBuff!.Append(escape); break;
                case 'b': strBuff!.Append('\b'); break;
                case 'f': strBuff!.Append('\f'); break;
                case 'n': strBuff!.Append('\n'); break;
                case 'r': strBuff!.Append('\r'); break;
                case 't': strBuff!.Append('\t'); break;
                case 'u':
                    var digits = jsonString.Slice(_at, Math.Min(4, jsonString.Length - _at));
                    if (digits.Length < 4 || !ushort.TryParse(digits, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var unit))
                        throw new WqJSONException($"Invalid JSON: \\u{digits} is no character.");
                    // One UTF-16 unit at a time; the two halves of a surrogate pair come as two
                    // escapes and join by standing side by side.
                    strBuff!.Append((char)unit);
                    _at += 4;
                    break;
            }
        }

        WqJSONValue ParseNumber()
        {
            var word = Word();
            // A point or the writer's exponent makes a double, as in .5 or 1E-05; everything else
            // must be a whole number within the range of long.
            if (word.Contains('.') || IsWritersExponent(word))
            {
                // A number too large for a double is parsed as infinity, not refused, hence the
                // second test.
                if (double.TryParse(word, NumberStyles.Float, CultureInfo.InvariantCulture, out var floating) && double.IsFinite(floating)) return new(floating);
            }
            else if (long.TryParse(word, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var integer)) return new(integer);
            throw new WqJSONException($"Invalid JSON: {word} is no number.");
        }

        /// <summary>"1E-05": the form that the writer gives small and large numbers without a point.</summary>
        static bool IsWritersExponent(ReadOnlySpan<char> word) => word.IndexOf('E') is var e and > 0 && e + 3 < word.Length && word[e + 1] is ('+' or '-');
    }
}
