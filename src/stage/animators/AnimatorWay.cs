using System.Globalization;

namespace Stage;

/// <summary>Leads from one state of an <see cref="Animator"/> to another as soon as all its conditions hold.</summary>
[Authored]
public sealed class AnimatorWay
{
    public string To = "";

    /// <summary>"Hide" for a trigger or a switch, "!Walking", "State = 2", "Speed > 0.5", "Speed &lt; 2".</summary>
    public List<string> When = [];

    /// <summary>Opens only at the end of the state.</summary>
    public bool AtEnd;

    /// <summary>Seconds in which the other state takes over.</summary>
    public float Mix;

    Condition[]? _conditions;
    internal Condition[] Conditions => _conditions ??= [.. When.Select(Condition.Parse)];

    /// <summary>How a value must compare; a bare name is "not 0".</summary>
    internal readonly record struct Condition(string Name, char Sign, float Value)
    {
        public bool Holds(float value) => Sign switch
        {
            '!' => value == 0,
            '=' => value == Value,
            '>' => value > Value,
            '<' => value < Value,
            _ => value != 0,
        };

        public static Condition Parse(string text)
        {
            var words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            return words switch
            {
                [['!', _, ..] name] => new(name[1..], '!', 0),
                [var name] => new(name, ' ', 0),
                [var name, "=" or ">" or "<", var number] when float.TryParse(number, CultureInfo.InvariantCulture, out var value) => new(name, words[1][0], value),
                _ => throw new FormatException($"'{text}' is no condition; write 'Name', '!Name', 'Name = 2', 'Name > 2' or 'Name < 2'."),
            };
        }
    }

    /// <summary>Throws where a condition makes no sense.</summary>
    public static void Check(string condition) => Condition.Parse(condition);
}
