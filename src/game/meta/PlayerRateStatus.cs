/*
 * Declares a section type that adds no members to its base.
 */
namespace Brisklume;

[Unbuilt("when to ask the player for a rating")]
public sealed class PlayerRateStatus : CarriedSection;
