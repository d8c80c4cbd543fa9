namespace Brisklume;

/// <summary>Lets the makers run a scene of the map by itself: reads its texts and tables without the launch.</summary>
public sealed class LoadConfigInEditMode : Component
{
    /// <summary>Speech bubbles are shown on it.</summary>
    public Canvas bubbleRootCanvas;

    protected override void OnCreate()
    {
        BubbleExtension.SetBubbleParent(bubbleRootCanvas.Object);
        BubbleExtension.RegisterBubbleResoucePath<ImaginationBubble>("Bubbles/ImaginationBubble");
        BubbleExtension.RegisterBubbleResoucePath<SpeechBubble>("Bubbles/SpeechBubble");
        GameConfig.Instance!.OpenPacks();
        LangConfig.Current.InitEditorData();
        TaskConfig.Init();
        TalkConfig.Init();
        SkinConfig.Init();
        MapPointConfig.Init();
        ClickFeedbackConfig.Init();
        CloseupConfig.Init();
        CharactorConfig.Init();
        CharactorMoveAnimConfig.Init();
        MapObjectConfig.Init();
        AreaConfig.Init();
        FeedbackConfig.Init();
    }
}
