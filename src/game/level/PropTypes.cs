namespace Brisklume;

/// <summary>Boosters chosen before a level.</summary>
public enum StartPropType { None, Stripe, Square, ColorBomb, Count }

/// <summary>Boosters used on the board.</summary>
public enum PropsType { None, Spoon, Cross, ColorBomb, Add5Moves, Count }

/// <summary>Boosters that are placed by themselves when a level starts.</summary>
public enum AutoStartPropType { None, Line, Square, ColorBomb, Count }
