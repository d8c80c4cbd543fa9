using WqKit;

namespace Brisklume;

/// <summary>The way to the tasks. A mark on it tells that the player's stars suffice for one of them.</summary>
public sealed class ButtonHome : Component
{
    public SceneObject caution;

    protected override void OnCreate()
    {
        ModelBinder.BindProp(nameof(ModelPropKey.UserStar), UpdateMark);
        ModelBinder.BindProp(nameof(ModelPropKey.UserTask), UpdateMark);
    }

    protected override void OnDestroy()
    {
        ModelBinder.UnbindProp(nameof(ModelPropKey.UserStar), UpdateMark);
        ModelBinder.UnbindProp(nameof(ModelPropKey.UserTask), UpdateMark);
    }

    protected override void OnEnable() => UpdateMark(null);

    void UpdateMark(object? changed)
    {
        if (GameManager.Instance?.User is { } user)
            caution.SetActive(user.GetTasks(TaskStatus.Active).Exists(task => user.GetTaskInfo(task).CanPay));
    }
}
