using WqKit;

namespace Brisklume;

[Unbuilt("promotion offers")]
public sealed class PromotionManager : Singleton<PromotionManager>
{
    public void Init() { }
}
