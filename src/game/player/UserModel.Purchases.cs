using WqKit;

namespace Brisklume;

public sealed partial class UserModel
{
    /// <summary>Purchases for money, from the first to the last.</summary>
    readonly List<PurchaseRecord> _purchaseRecords = [];

    /// <summary>The last sales whose goods are in this save, by the store's names for them.</summary>
    readonly List<string> _receivedPurchases = [];

    /// <summary>A store tells at most of a sale that the game had not taken note of when it ended.</summary>
    const int RememberedPurchases = 50;

    public bool HasReceived(string transaction) => _receivedPurchases.Contains(transaction);

    public void Receive(string transaction)
    {
        _receivedPurchases.Add(transaction);
        if (_receivedPurchases.Count > RememberedPurchases) _receivedPurchases.RemoveAt(0);
        MarkChanged();
    }

    public bool HasPurchased => _purchaseRecords.Count > 0;

    public void AddPurchaseRecord(IAPItem product)
    {
        _purchaseRecords.Add(new(product, NextLevel));
        EventManager.ExecuteEvent(PurchaseRecord.PurchaseRecordUpdateEvent);
    }

    IEnumerable<PurchaseRecord> Purchases(int start, int end) => _purchaseRecords.Where(p => p.Time >= start && p.Time <= end);

    /// <summary>Key of the dearest product bought between two moments in UTC seconds; of equal ones the first.</summary>
    public string? GetExpensivestPurchaseRecord(int start, int end) => Purchases(start, end).MaxBy(p => p.Price)?.IapKey;

    public int GetPurchaseRMCount(int start, int end) => Purchases(start, end).Sum(p => p.Price);

    /// <summary>-1 when it was never bought.</summary>
    public int GetPurchaseKeyLastTime(string key) => (int)_purchaseRecords.Where(p => p.IapKey == key).Select(p => p.Time).DefaultIfEmpty(-1).Max();

    public bool UserPaidBeforeLevel(int level) => _purchaseRecords.Exists(p => p.Level < level);
}
