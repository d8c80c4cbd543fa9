namespace Brisklume;

/// <summary>Guests of mixed levels.</summary>
[Unbuilt("the guests between the first and the last")]
public enum MixedCustomerType { None = 0, Monkey = 1, Lady = 12 }
