namespace Brisklume;

/// <summary>One side of a dialogue: somebody's portrait, and the bubble for what they say.</summary>
public sealed class CloseupSide : Component
{
    /// <summary>Seconds for which a mouth is busy with a letter.</summary>
    const float TalkTime = 0.035f;

    /// <summary>Two, because one can still be leaving while another comes.</summary>
    public CloseupPortrait portrait, leaving;

    /// <summary>The bubble, and the sign that it goes on.</summary>
    public Animator dialog, next;
    public Text nameText;
    public UITextLanguage dialogText;

    float _told;

    /// <summary>Who stands here, or stood here last.</summary>
    public string Who { get; set; } = "";

    public bool IsThere => Who == "" || portrait.IsThere;
    public bool IsGone => portrait.IsGone && leaving.IsGone;
    public bool IsDialogOpen => dialog.Current is { Name: "show", Progress: >= 1 };

    /// <summary>Shows one of the two people of a line.</summary>
    /// <param name="at">0 for the speaker.</param>
    public void Show(CloseupItem item, int at)
    {
        var who = item.objectId[at];
        if (who != Who || !portrait.IsHere)
        {
            (portrait, leaving) = (leaving, portrait);
            leaving.Leave();
            if (who != "") portrait.Come(who);
        }
        Who = who;
        if (who != "") portrait.Show(item.SkinName(at), speaks: at == 0);
        if (at > 0) next.Play("hide");
    }

    public void ShowDialog()
    {
        (dialogText.textStr, nameText.Content) = ("", NameOf(Who));
        dialog.Play("show");
        SoundManager.Voice(Who);
    }

    public void HideDialog()
    {
        if (dialog.Current is { Name: "show" }) dialog.Play("hide");
        next.Play("hide");
        portrait.StopTalking();
    }

    static string NameOf(string who)
    {
        if (who == CloseupItem.Ghost) who = "C-66";
        var key = "cu.objName." + who;
        return LangConfig.Current.HasLangByKey(key) ? LangConfig.Current.GetLangByKey(key) : UserModel.GetObjectName(who, MapManager.Current.Alive()?.User);
    }

    /// <summary>Begins to tell a line, letter by letter.</summary>
    public void Begin(CloseupItem item)
    {
        next.Play("hide");
        dialogText.langKeyTail = item.id;
        _told = 0;
        dialogText.text.ShownLetters = 0;
        portrait.Talk(dialogText.textStr.Length * TalkTime);
    }

    public bool IsTelling => dialogText.text.ShownLetters >= 0;

    /// <summary>Tells some more letters. False when the line is complete.</summary>
    public bool Tell(float letters)
    {
        if (!IsTelling) return false;
        _told += letters;
        dialogText.text.ShownLetters = _told >= dialogText.textStr.Length ? -1 : (int)_told;
        return IsTelling;
    }

    public void ShowContinue() => next.Play("show");

    public void Hide()
    {
        HideDialog();
        portrait.Leave();
        leaving.Leave();
    }
}
