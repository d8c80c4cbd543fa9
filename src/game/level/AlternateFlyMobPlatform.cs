namespace Brisklume;

[Unbuilt("the platform on which fly mobs wait")]
public sealed class AlternateFlyMobPlatform : Component
{
    public void AddMob(ElementModel mob) { }
}
