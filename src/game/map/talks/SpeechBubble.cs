namespace Brisklume;

/// <summary>What somebody says, page by page, with a tail that points at them.</summary>
public sealed class SpeechBubble : Bubble
{
    /// <summary>Between two pages of a text.</summary>
    const string PageEnd = "</n>";

    const float PageBreak = 0.1f;

    /// <summary>Its tail, and below that the tail's rim.</summary>
    public SpeechBubbleArrow arrow, arrowRim;
    public Text text;

    readonly Queue<string> _texts = [];
    bool _autoStop;

    /// <summary>Seconds that the page takes to be read.</summary>
    public float ReadTime => 1.2f + text.Content.Length / readSpeed;

    /// <param name="autoStop">It goes when it has been read.</param>
    /// <param name="usePadding">It stays in sight when its speaker leaves the screen.</param>
    public void Speak(float delay, string key, bool autoStop, bool usePadding)
    {
        _texts.Clear();
        if (TestSpeechBubble.IsTestBubbleKey) key = TestSpeechBubble.TestBubbleKey;
        foreach (var page in LangConfig.Current.GetLangByKey(key, MapManager.Current.Alive()?.User).Split(PageEnd, StringSplitOptions.RemoveEmptyEntries)) _texts.Enqueue(page);
        if (_texts.Count == 0) return;
        _autoStop = autoStop;
        Begin(delay, usePadding);
    }

    protected override void ShowAnim()
    {
        if (!_texts.TryDequeue(out var page)) return;
        text.Content = page;
        FitTo(text);
        StayFor(_autoStop || _texts.Count > 0 ? ReadTime : -1);
        base.ShowAnim();
    }

    protected override void HideAnim()
    {
        if (_texts.Count > 0) Again(PageBreak);
        else base.HideAnim();
    }

    public override void Stop()
    {
        _texts.Clear();
        base.Stop();
    }

    protected override void UpdateViews()
    {
        base.UpdateViews();
        arrow.UpdateViews(box.Rect!, DirectionToTarget);
        arrowRim.UpdateViews(box.Rect!, DirectionToTarget);
    }
}
