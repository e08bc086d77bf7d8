namespace Kestrane.Tolvik;

/// <summary>Whether players can choose a picture and a name, the rule for names, and the price after the first choice.</summary>
/// <param name="regex">The names that are allowed. If empty, only the server checks names.</param>
public sealed record AvatarSelectionConfig(bool isEnabled = false, long price = 0, string currencyCode = "", string regex = "");
