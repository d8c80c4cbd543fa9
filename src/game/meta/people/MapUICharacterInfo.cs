namespace Brisklume;

/// <summary>The gallery: whom the player has met, and how many are still to come.</summary>
public sealed class MapUICharacterInfo : MapUISlide
{
    /// <summary>The first portrait; the others are copies of it.</summary>
    public CharacterInfoHeadIcon headTemplate;
    public SceneObject headParent;

    readonly List<CharacterInfoHeadIcon> _heads = [];

    protected override void OnCreate()
    {
        base.OnCreate();
        _heads.Add(headTemplate);
    }

    public override void Show()
    {
        base.Show();
        InitHeads();
        SlideIn();
    }

    /// <summary>Those whom the player knows come first.</summary>
    void InitHeads()
    {
        var known = GameManager.Instance!.User!.GetDataModel<CharacterInfoUserModel>();
        var people = CharacterInfoConfig.Current.characterInfos.Values.OrderBy(person => known?.GetCharacterById(person.characterId) == null).ThenBy(static person => person.screenIndex);
        foreach (var (i, person) in people.Index())
        {
            if (i == _heads.Count) _heads.Add(headTemplate.Object.Clone(headParent).Get<CharacterInfoHeadIcon>()!);
            var model = known?.GetCharacterById(person.characterId);
            _heads[i].Display(person, model is { NewInfoToCheck: true }, hidden: model == null);
        }
    }
}
