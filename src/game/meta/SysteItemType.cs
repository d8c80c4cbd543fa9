namespace Brisklume;

/// <summary>What a player can be given.</summary>
public enum SysteItemType { StartProp = 1, Prop, Energy, UnlimitEnergy, Diamond, Star, Skin, AutoStartProp, BeachActivityEnergy }
