using System.Runtime.CompilerServices;

namespace Stage;

/// <summary>Writes all texts below it as small as the longest needs to fit: buttons side by side look alike in every language.</summary>
public sealed class SameSize : Component
{
    readonly List<Text> _texts = [];

    /// <summary>The size that they have where there is room.</summary>
    float _designed;
    int _seen;

    protected override void OnLateUpdate()
    {
        _texts.Clear();
        Object.CollectInChildren(_texts);
        var seen = new HashCode();
        foreach (var text in _texts)
        {
            seen.Add(RuntimeHelpers.GetHashCode(text.Content));
            seen.Add(text.Object.Rect!.Size);
        }
        if (seen.ToHashCode() == _seen) return;
        _seen = seen.ToHashCode();

        foreach (var text in _texts) _designed = MathF.Max(_designed, text.Size);
        var size = _designed;
        foreach (var text in _texts)
        {
            text.Size = _designed;
            size = MathF.Min(size, text.ShownSize);
        }
        foreach (var text in _texts) text.Size = size;
    }
}
