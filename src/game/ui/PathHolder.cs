using WqKit;

namespace Brisklume;

[Unbuilt("the paths along which things fly")]
public sealed class PathHolder : Singleton<PathHolder>
{
    public void Init() { }
}
