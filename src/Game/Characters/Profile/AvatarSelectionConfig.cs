namespace Kestrane.Tolvik;

/// <summary>Whether players may choose a picture and a name, which names there are, and the price after the first time.</summary>
/// <param name="regex">Without one, the server alone decides.</param>
public sealed record AvatarSelectionConfig(bool isEnabled = false, long price = 0, string currencyCode = "", string regex = "");
