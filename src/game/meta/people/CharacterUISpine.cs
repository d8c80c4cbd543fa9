namespace Brisklume;

/// <summary>Somebody of the story who takes part in a box.</summary>
public sealed class CharacterUISpine : Component
{
    /// <summary>Whom it shows at first, such as "C1_happy": the person, and their face or clothes.</summary>
    public string initSkinId = "", initAnimationName = "still";
    public bool loop = true;

    Skeleton? _sg;
    string _currCharacterId = "";
    bool _init;

    protected override void OnEnable()
    {
        if (!_init) UpdateView(initSkinId, initAnimationName);
    }

    /// <summary>False when there is nobody of that name.</summary>
    public bool UpdateView(string skinId, string animationName)
    {
        if (skinId == "" || animationName == "") return false;
        var id = skinId.Split('_')[0];
        if (id != _currCharacterId) _sg?.Object.Destroy();
        if (id != _currCharacterId || _sg == null)
        {
            _sg = AssetUtility.CreateCharacterSkeletonGraphic(id);
            _currCharacterId = id;
            if (_sg == null) return false;
            _sg.Object.SetParent(Object, keepWorld: false);
        }
        _sg.Skin = skinId;
        _sg.Play(animationName, loop);
        return _init = true;
    }
}
