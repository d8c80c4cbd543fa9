namespace Brisklume;

/// <summary>A row for each layer of something, which can be hidden and locked there. The first row does it to all.</summary>
public sealed class PropertyLayersView : Component
{
    const string All = "ALL";

    /// <summary>The first row; the others are copies of it.</summary>
    public SceneObject item;

    /// <param name="onEyeChanged">A layer is seen from now on, or isn't.</param>
    /// <param name="onLockChanged">It can't be changed from now on, or can.</param>
    public void SetView(IEnumerable<string> names, Action<string, bool> onEyeChanged, Action<string, bool> onLockChanged)
    {
        var (all, rows) = (Row(All), names.Select(Row).ToList());
        Connect("ToggleEye", true, onEyeChanged);
        Connect("ToggleLock", false, onLockChanged);

        void Connect(string part, bool on, Action<string, bool> changed)
        {
            var (ofAll, each) = (all.Find<Toggle>(part)!, rows.ConvertAll(row => row.Find<Toggle>(part)!));
            ofAll.Set(on, tell: false);
            ofAll.Changed += now => each.ForEach(toggle => toggle.On = now);
            foreach (var toggle in each)
            {
                toggle.Set(on, tell: false);
                toggle.Changed += now =>
                {
                    ofAll.Set(each.TrueForAll(static other => other.On), tell: false);
                    changed(toggle.Object.Parent!.Name, now);
                };
            }
        }
    }

    SceneObject Row(string name)
    {
        var row = item.Clone(item.Parent);
        row.Name = name;
        row.SetActive(true);
        row.Find<Text>("TextName")!.Content = name;
        return row;
    }
}
