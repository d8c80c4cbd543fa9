/*
 * Tells the maps apart; the save keeps the number, so the order matters.
 */
namespace Brisklume;

public enum MapType { House, Island, BeachParty }
