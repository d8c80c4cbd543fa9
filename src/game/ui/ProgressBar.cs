using System.Collections;
using WqKit;

namespace Brisklume;

public enum ProgressType
{
    /// <summary>So much in a second.</summary>
    Speed,
    /// <summary>So much in a frame.</summary>
    Step,
}

/// <summary>A value between two bounds, shown as a bar that fills, and climbing smoothly if wanted.</summary>
public class ProgressBar : Component
{
    public Image? fillImage;

    /// <summary>The share in whole percent; and any text beside the bar.</summary>
    public Text? progressText, noticeText;

    public float minValue, maxValue = 1;

    /// <summary>Tells at once that the bar is full, not a frame later.</summary>
    public bool invokeFinishImmedia = true;

    public ProgressType progressType;
    public float progressStep = 0.05f, progressSpeed = 30;

    /// <summary>Called when the bar fills up.</summary>
    [Runtime] public Action? finishedCallback;

    public float targetValue, currValue;

    Action? onTweenCompleted;

    public Image? FillImage => fillImage;
    public float MaxValue { get => maxValue; set => maxValue = value; }
    public float progress => maxValue == minValue ? 0 : (currValue - minValue) / (maxValue - minValue);

    public float CurrValue
    {
        get => currValue;
        set
        {
            var old = currValue;
            currValue = Math.Clamp(value, minValue, maxValue);
            UpdateFillView();
            if (progressText != null) progressText.Content = StringUtil.ProgressString(progress);
            if (value <= old || value < maxValue) return;
            if (invokeFinishImmedia || !Object.Active) InvokeFinished();
            else StartRoutine(FinishLater());
        }
    }

    IEnumerator FinishLater()
    {
        yield return null;
        InvokeFinished();
    }

    protected override void OnCreate() => CurrValue = currValue;

    protected override void OnUpdate()
    {
        if (targetValue <= currValue) return;
        var step = progressType == ProgressType.Step ? progressStep : progressSpeed * Clock.Delta;
        CurrValue = MathF.Min(currValue + step, targetValue);
        if (currValue == targetValue) onTweenCompleted?.Invoke();
    }

    protected virtual void UpdateFillView()
    {
        if (fillImage != null) fillImage.Fill = progress;
    }

    public void SetValueImmedia(float value)
    {
        targetValue = value;
        CurrValue = value;
    }

    /// <summary>Lets the bar climb; it never goes back.</summary>
    public void SetValueTween(float value, Action? completed = null)
    {
        targetValue = value;
        if (value <= currValue) completed?.Invoke();
        else onTweenCompleted = completed;
    }

    public void SetNoticeText(string text)
    {
        if (noticeText != null) noticeText.Content = text;
    }

    public void InvokeFinished() => finishedCallback?.Invoke();
}
