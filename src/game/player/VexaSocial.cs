using WqKit;

namespace Brisklume;

[Unbuilt("sign-in with the platform's games service, and achievements")]
public sealed class VexaSocial : Singleton<VexaSocial>
{
    public void Init() { }
    public void TryGotSwitchColorAndColorAchievement() { }
}
