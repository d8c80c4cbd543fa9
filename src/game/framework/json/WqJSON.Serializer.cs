/*
 * Writes values as compact JSON and gives floating numbers their text. Serialize rents a buffer,
 * WriteAny chooses the form by runtime type, and the methods for dictionaries and lists call back
 * for whatever they hold. Output goes through Room, which grows the buffer when needed, and
 * _length must be raised by what was then written. At the end the filled part is copied into a
 * string and the buffer returns to the pool.
 */
using System.Buffers;
using System.Collections;
using System.Globalization;

namespace WqKit;

public static partial class WqJSON
{
    /// <summary>
    /// Fifteen digits drop the noise of binary fractions: 0.1 + 0.2 is written as 0.3. The
    /// invariant culture keeps the point a point.
    /// </summary>
    internal static string Text(double number) => Finite(number).ToString("G15", CultureInfo.InvariantCulture);
    internal static string Text(float number) => ((float)Finite(number)).ToString("G7", CultureInfo.InvariantCulture);

    /// <summary>Written with fifteen digits, anything beyond would be rounded to infinity.</summary>
    const double Largest = 1.79769313486231E+308;

    /// <summary>JSON has no other numbers; one that isn't finite would make the whole text unreadable.</summary>
    static double Finite(double number)
    {
        // double.MaxValue would be written as 1.79769313486232E+308, which reads back as infinity,
        // and the parser refuses that.
        if (double.IsFinite(number)) return Math.Clamp(number, -Largest, Largest);
        WqDebug.LogError($"[WqJSON] {number} is written as 0.");
        return 0;
    }

    ref struct Serializer
    {
        /// <summary>
        /// Printable ASCII without the quote and the backslash; stretches of these are copied
        /// whole, anything else goes through Escape.
        /// </summary>
        static readonly SearchValues<char> PlainAscii = SearchValues.Create(" !#$%&'()*+,-./0123456789:;<=>?@ABCDEFGHIJKLMNOPQRSTUVWXYZ[]^_`abcdefghijklmnopqrstuvwxyz{|}~");

        readonly bool toUnicodeString;
        /// <summary>
        /// Rented, so it may be longer than asked for and hold old characters; only the first
        /// _length count.
        /// </summary>
        char[] builder;
        int _length;

        Serializer(bool unicode) => (toUnicodeString, builder) = (unicode, ArrayPool<char>.Shared.Rent(4096));

        public static string Serialize(object? value, bool toUnicodeString)
        {
            var serializer = new Serializer(toUnicodeString);
            try
            {
                serializer.WriteAny(value);
                // The length is known only now, so this covers just the making of the final
                // string.
                using var garbage = new CollectAtOnce(serializer._length);
                return new string(serializer.builder, 0, serializer._length);
            }
            finally { ArrayPool<char>.Shared.Return(serializer.builder); }
        }

        /// <summary>Room for this many more characters; what was used is added to the length by the caller.</summary>
        Span<char> Room(int size)
        {
            // At least doubles, so that long texts aren't copied too often: with 4000 of 4096
            // used, 5000 more ask for max(8192, 9000). The old buffer is copied before it is
            // returned, as others may then write to it. A span from an earlier call is no longer
            // valid after this.
            if (_length + size > builder.Length)
            {
                var larger = ArrayPool<char>.Shared.Rent(Math.Max(builder.Length * 2, _length + size));
                builder.AsSpan(0, _length).CopyTo(larger);
                ArrayPool<char>.Shared.Return(builder);
                builder = larger;
            }
            return builder.AsSpan(_length);
        }

        void Write(char c)
        {
            Room(1)[0] = c;
            _length++;
        }

        void Write(scoped ReadOnlySpan<char> text)
        {
            text.CopyTo(Room(text.Length));
            _length += text.Length;
        }

        /// <summary>
        /// The order matters where types overlap. WqJSONDict has only the generic dictionary
        /// interfaces, so it needs its own case before IDictionary. Only enumerables that are an
        /// IList become arrays; a HashSet, for example, is written as its ToString text.
        /// </summary>
        void WriteAny(object? value)
        {
            switch (value)
            {
                case null: Write("null"); break;
                case WqJSONObject json: Write(json.Value); break;
                case WqJSONDict members: Write(members); break;
                case List<WqJSONObject?> elements: Write(elements); break;
                case string text: WriteString(text); break;
                case bool yes: Write(yes ? "true" : "false"); break;
                case char c: WriteString(c.ToString()); break;
                case double number: Write(Text(number)); break;
                case float number: Write(Text(number)); break;
                case Enum: WriteString(value.ToString()); break;
                case sbyte or byte or short or ushort or int or uint or long or ulong or decimal:
                    Write(((IFormattable)value).ToString(null, CultureInfo.InvariantCulture));
                    break;
                case IDictionary members: WriteMembers(members); break;
                case IEnumerable elements when value is IList or Array: WriteElements(elements); break;
                default: WriteString(value.ToString()); break;
            }
        }

        void Write(in WqJSONValue value)
        {
            switch (value.Holds)
            {
                case WqJSONValue.Kind.Nothing: Write("null"); break;
                case WqJSONValue.Kind.Text: WriteString((string)value.Ref!); break;
                case WqJSONValue.Kind.Bool: Write(value.Integer != 0 ? "true" : "false"); break;
                case WqJSONValue.Kind.Integer:
                    // Twenty characters hold the longest long, -9223372036854775808. TryFormat
                    // reports a lack of room only by its result, which isn't looked at here, so
                    // the size has to suffice.
                    value.Integer.TryFormat(Room(20), out var written, default, CultureInfo.InvariantCulture);
                    _length += written;
                    break;
                case WqJSONValue.Kind.Floating:
                    // The same form as Text(double), but written straight into the buffer. The
                    // longest, such as -1.23456789012345E-300, takes 22 characters.
                    Finite(value.Floating).TryFormat(Room(32), out written, "G15", CultureInfo.InvariantCulture);
                    _length += written;
                    break;
                // Dictionaries and lists are told apart by the type of Ref.
                default: WriteAny(value.Ref); break;
            }
        }

        /// <summary>
        /// Reads the stored values directly, so that no wrappers are made for members nobody asked
        /// for.
        /// </summary>
        void Write(WqJSONDict members)
        {
            Write('{');
            var first = true;
            foreach (ref readonly var member in members.Places)
            {
                // A free place, left by a removed member. The first place may be free, so the
                // comma depends on what was written, not on the position.
                if (member.Name == null) continue;
                if (!first) Write(',');
                first = false;
                WriteString(member.Name);
                Write(':');
                Write(member.Value);
            }
            Write('}');
        }

        void Write(List<WqJSONObject?> elements)
        {
            Write('[');
            for (var i = 0; i < elements.Count; i++)
            {
                if (i > 0) Write(',');
                WriteAny(elements[i]);
            }
            Write(']');
        }

        void WriteMembers(IDictionary members)
        {
            Write('{');
            var first = true;
            // Enumerated as IDictionary, each entry is a DictionaryEntry, whatever the key and
            // value types are.
            foreach (DictionaryEntry member in members)
            {
                if (!first) Write(',');
                first = false;
                WriteString(Convert.ToString(member.Key, CultureInfo.InvariantCulture));
                Write(':');
                WriteAny(member.Value);
            }
            Write('}');
        }

        /// <summary>
        /// Takes what the enumerator gives: an array of two dimensions comes out flat,
        /// {{1,2},{3,4}} as [1,2,3,4].
        /// </summary>
        void WriteElements(IEnumerable elements)
        {
            Write('[');
            var first = true;
            foreach (var element in elements)
            {
                if (!first) Write(',');
                first = false;
                WriteAny(element);
            }
            Write(']');
        }

        void WriteString(scoped ReadOnlySpan<char> text)
        {
            Write('"');
            // For a"b the first round finds the quote at 1, writes a and \", and goes on with b;
            // when only plain characters are left the search gives -1.
            while (text.IndexOfAnyExcept(PlainAscii) is var plain and >= 0)
            {
                Write(text[..plain]);
                Escape(text[plain]);
                text = text[(plain + 1)..];
            }
            Write(text);
            Write('"');
        }

        void Escape(char c)
        {
            switch (c)
            {
                case '"' or '\\':
                    Write('\\');
                    Write(c);
                    break;
                case '\b': Write("\\b"); break;
                case '\t': Write("\\t"); break;
                case '\n': Write("\\n"); break;
                case '\f': Write("\\f"); break;
                case '\r': Write("\\r"); break;
                case var _ when toUnicodeString:
                    Write("\\u");
                    ((int)c).TryFormat(Room(4), out var written, "x4", CultureInfo.InvariantCulture);
                    _length += written;
                    break;
                default: Write(c); break;
            }
        }
    }
}
