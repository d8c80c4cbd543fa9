using WqKit;

namespace Brisklume;

/// <summary>A wall between two cells, as a level has it.</summary>
public sealed class BorderConfig
{
    /// <summary>Nothing breaks it.</summary>
    public bool isSteady = true;
    public int hp;

    public BorderConfig() { }

    public BorderConfig(WqJSONObject json) => Deserialize(json);

    public void Deserialize(WqJSONObject json) => (isSteady, hp) = (json.GetBool("isSteady", true), json.GetInt("hp", 0));

    public WqJSONObject Serialize()
    {
        var json = WqJSONObject.CreateDict();
        json.Add("isSteady", isSteady);
        json.Add("hp", hp);
        return json;
    }
}

/// <summary>A wall between two cells. Its keys are the doubled row and column of its middle: (2r + 1, 2c) lies above (r, c).</summary>
public sealed class BorderModel(int key1, int key2, BorderConfig conf)
{
    public int key1 { get; } = key1;
    public int key2 { get; } = key2;
    public bool IsSteady { get; } = conf.isSteady;

    /// <summary>Its own, so that it stands again when the level is played again.</summary>
    public int Hp { get; set; } = conf.hp;

    public bool CanRemove => !IsSteady && Hp <= 0;
}
