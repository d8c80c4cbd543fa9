using System.Collections;
using WqKit;

namespace Brisklume;

/// <summary>
/// The dialogues of the story: two people in close-up, and a bubble for the one who speaks. A click completes the line, and the next one leads on.
/// </summary>
public sealed class Closeup : Component, IEscape
{
    /// <summary>Always stands on the left.</summary>
    [RowOf("CharactorConfig")] const string Lead = "C1";

    const float LettersPerSecond = 100;

    /// <summary>There while somebody speaks.</summary>
    public SceneObject content;
    public CloseupSide left, right;

    CloseupItem? _item;
    CloseupSide? _speaker;
    Cutscene? _cutscene;
    Routine? _telling;
    bool _canGoOn, _isHiding;

    /// <summary>Raised when the last line was read, or all of it was skipped.</summary>
    public event Action? Hided;

    public static Closeup? Current => SingleObject.Get<Closeup>();

    /// <summary>Somebody has something to say, and the player has not read it all.</summary>
    public bool IsShow => _item != null;

    CloseupSide Other(CloseupSide side) => side == left ? right : left;

    protected override void OnCreate()
    {
        content.SetActive(false);
        content.Get<ModalOverlay>()!.clickHandler = OnClick;
    }

    /// <summary>Begins a dialogue with this line, or goes on with it. There may be no such line: then nothing happens.</summary>
    public void ShowById(string id)
    {
        if (CloseupConfig.Current.GetItem(id) is not { } item) return;
        var (before, speaker) = (_speaker, WhoIsLeft(item) == 0 ? left : right);
        // Who goes on speaking does so in the same bubble.
        var goesOn = _item != null && before == speaker && speaker.Who == item.Speaker;
        _telling?.Stop();
        content.SetActive(true);
        (_item, _speaker, _isHiding, _canGoOn) = (item, speaker, false, false);
        speaker.Show(item, 0);
        Other(speaker).Show(item, 1);
        if (!goesOn) before?.HideDialog();
        if (item.cutsceneName != "") _cutscene = CutsceneManager.Current?.Play(item.cutsceneName, CutsceneStartType.Feedback);
        _telling = StartRoutine(Tell(item, speaker, goesOn));
    }

    /// <summary>Which of the two people of a line stands on the left. Whoever was there before stays on their side.</summary>
    int WhoIsLeft(CloseupItem item) =>
        item.HasCharactor(Lead) is >= 0 and var lead ? lead
        : item.HasCharactor(left.Who) is >= 0 and var stays ? stays
        : item.HasCharactor(right.Who) is >= 0 and var other ? 1 - other
        : 0;

    IEnumerator Tell(CloseupItem item, CloseupSide speaker, bool goesOn)
    {
        if (!goesOn)
        {
            yield return Wait.Until(() => speaker.IsThere);
            speaker.ShowDialog();
            yield return Wait.Until(() => speaker.IsDialogOpen);
        }
        _canGoOn = true;
        speaker.Begin(item);
        while (speaker.Tell(Clock.Delta * LettersPerSecond)) yield return null;
        speaker.ShowContinue();
    }

    public void OnClick()
    {
        if (!_canGoOn) return;
        if (_speaker!.IsTelling) _speaker.Tell(float.MaxValue);
        else Hide(playNext: true);
    }

    /// <summary>Goes on to the next line, or ends the dialogue.</summary>
    public void Hide(bool playNext)
    {
        if (_item == null) return;
        var cutscene = _cutscene;
        _cutscene = null;
        if (playNext && CloseupConfig.Current.GetItem(_item.nextId) != null) ShowById(_item.nextId);
        else Close();
        cutscene.Alive()?.Skip();
    }

    void Close()
    {
        _telling?.Stop();
        (_item, _isHiding, _canGoOn) = (null, true, false);
        left.Hide();
        right.Hide();
        Hided.Tell();
    }

    protected override void OnUpdate()
    {
        if (!_isHiding || !left.IsGone || !right.IsGone) return;
        _isHiding = false;
        content.SetActive(false);
    }

    public bool CanEscape()
    {
        if (!content.ActiveSelf || TutorManager.isTutorAct) return false;
        OnClick();
        return true;
    }

    /// <summary>The next dialogue places everybody afresh.</summary>
    public void ClearCacheCharactorIds() => left.Who = right.Who = "";
}
