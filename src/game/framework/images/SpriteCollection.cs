namespace WqKit;

/// <summary>Pictures that belong together, by their names. Of two with one name the later counts.</summary>
public sealed class SpriteCollection : Component
{
    [Authored] Picture[] _sprites = [];

    public Dictionary<string, Picture> Sprites
    {
        get
        {
            if (field != null) return field;
            field = new(_sprites.Length);
            foreach (var picture in _sprites) field[picture.Name] = picture;
            return field;
        }
        set;
    }
}
