namespace Brisklume;

/// <summary>Puts a thing together before the player's eyes: the pieces of its drawing come down one after the other, the lowest first.</summary>
public sealed class SpineAnimOneByOne : Component
{
    /// <summary>Seconds until the dust has settled, from the first piece to the last, and until one of them is in its place; and from how high it comes.</summary>
    const float Delay = 0.3f, BuildTime = 1.2f, FallTime = 0.22f, Height = 0.5f;

    readonly List<Sprite> _pieces = [];
    readonly List<Drawable> _whole = [];
    double _beganAt;

    /// <param name="look">What it is a drawing of; false for one that has no pieces.</param>
    public bool PlayAnim(string look)
    {
        Finish();
        if (Object.Get<Sprite>() is not { } drawing) return false;
        for (var i = 0; Assets.Find<Picture>($"{look}.piece{i}") is { } picture; i++)
        {
            var piece = new SceneObject("Piece");
            piece.SetParent(Object, keepWorld: false);
            var sprite = piece.Add<Sprite>();
            (sprite.Picture, sprite.Order, sprite.Color) = (picture, drawing.Order, Color.Clear);
            _pieces.Add(sprite);
        }
        if (_pieces.Count == 0) return false;
        _whole.AddRange(Object.GetAllInChildren<Drawable>().Where(shown => shown.Enabled && !_pieces.Contains(shown)));
        foreach (var shown in _whole) shown.Enabled = false;
        _beganAt = Clock.Time;
        return true;
    }

    protected override void OnUpdate()
    {
        if (_pieces.Count == 0) return;
        var (passed, deltaTime) = ((float)(Clock.Time - _beganAt) - Delay, BuildTime / _pieces.Count);
        foreach (var (i, piece) in _pieces.Index())
        {
            const float before = 0.001f;
            var share = Math.Clamp((passed - i * deltaTime) / FallTime, 0, 1);
            piece.Object.LocalPosition = new(0, Height * (1 - share) * (1 - share), -before * (i + 1));
            piece.Color = Color.White.WithAlpha(MathF.Min(1, share * 2));
        }
        if (passed >= BuildTime + FallTime) Finish();
    }

    protected override void OnDisable() => Finish();

    void Finish()
    {
        foreach (var piece in _pieces) piece.Object.Destroy();
        foreach (var shown in _whole) shown.Alive()?.Enabled = true;
        _pieces.Clear();
        _whole.Clear();
    }
}
