/*
 * Checks the states and ways set on an Animator component, before TemplateWriter.Write puts out
 * that component's values. Run first collects the names of the states, then holds each 'next' and
 * 'to' against them and hands each 'when' condition to AnimatorWay.Check. The first error is
 * thrown at the node that caused it and ends the check.
 */
namespace Packer;

/// <summary>What the types of an animator's fields cannot tell: that its states have names, and that ways lead to one of them.</summary>
static class AnimatorCheck
{
    public static void Run(TemplateComponent animator)
    {
        var names = new HashSet<string>();
        var states = Items(Value(animator, "States"));
        foreach (var state in states)
        {
            var name = Member(state, "name") ?? throw state.Error("A state needs a 'name'.");
            if (!names.Add(name.String())) throw name.Error($"There are two states '{name.Text}'.");
        }
        // A second pass, since a state may lead to one further down the list, whose name must be
        // known by now.
        foreach (var state in states)
        {
            if (Member(state, "next") is { } next) CheckState(next);
            foreach (var way in Items(Member(state, "ways"))) CheckWay(way);
        }
        foreach (var way in Items(Value(animator, "Ways"))) CheckWay(way);

        void CheckWay(Node way)
        {
            CheckState(Member(way, "to") ?? throw way.Error("A way needs 'to'."));
            foreach (var condition in Items(Member(way, "when")))
                try
                {
                    AnimatorWay.Check(condition.String());
                }
                catch (FormatException e)
                {
                    throw condition.Error(e.Message);
                }
        }

        void CheckState(Node node)
        {
            // An empty name passes without being looked up.
            if (node.String() != "" && !names.Contains(node.Text!)) throw node.Error($"There is no state '{node.Text}'; there are {string.Join(", ", names)}.");
        }
    }

    static Node? Value(TemplateComponent animator, string member) => animator.Members.TryGetValue(member, out var set) ? set.Value : null;

    /// <summary>
    /// Upper and lower case count as equal. A missing member gives null, which Items takes as an
    /// empty list.
    /// </summary>
    static Node? Member(Node node, string name) => node.Members.FirstOrDefault(m => m.Name.Equals(name, StringComparison.OrdinalIgnoreCase)).Value;

    static IReadOnlyList<Node> Items(Node? list) => list?.Items ?? [];
}
