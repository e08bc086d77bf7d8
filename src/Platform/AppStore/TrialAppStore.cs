using System.Globalization;
using System.Text.Json;

namespace Kestrane.Platform;

/// <summary>
/// A store without real payments, with which developers can test purchases. Only a server that was started for this accepts its receipts.
/// </summary>
/// <param name="file">The file with the open receipts.</param>
public sealed class TrialAppStore(string file) : IAppStore
{
    private readonly List<StoreReceipt> open = File.Exists(file) ? JsonSerializer.Deserialize<List<StoreReceipt>>(File.ReadAllText(file)) ?? [] : [];

    public bool IsSupported => true;
    public IReadOnlyList<StoreReceipt> OpenReceipts => open;

    /// <summary>Asks the developer how the payment ends. Set by the user interface.</summary>
    public Func<StorePrice, Task<TrialAnswer>> Ask { get; set; } = _ => Task.FromResult(TrialAnswer.Refuse);

    public StorePrice FindPrice(string productId, long hundredths)
    {
        decimal amount = hundredths / 100m;
        return new StorePrice("$" + amount.ToString("0.00", CultureInfo.InvariantCulture), amount, "USD");
    }

    public async Task<StoreReceipt> Pay(string productId, StorePrice price)
    {
        TrialAnswer answer = await Ask(price);
        if (answer is TrialAnswer.Cancel or TrialAnswer.Refuse)
            throw new PaymentException(
                answer == TrialAnswer.Cancel ? "The player has cancelled" : "The payment was refused", answer == TrialAnswer.Cancel);

        var receipt = new StoreReceipt($"trial-{Guid.NewGuid():N}", productId, IsFromWebShop: answer == TrialAnswer.PayInWebShop);
        open.Add(receipt);
        Save();
        return answer == TrialAnswer.BreakOff ? throw new PaymentException("The shop doesn't answer") : receipt;
    }

    public void Close(StoreReceipt receipt)
    {
        open.Remove(receipt);
        Save();
    }

    /// <summary>Writes a new file first and then replaces the old one, so that a crash can't lose a receipt.</summary>
    private void Save()
    {
        string written = file + ".new";
        File.WriteAllText(written, JsonSerializer.Serialize(open));
        File.Move(written, file, overwrite: true);
    }
}
