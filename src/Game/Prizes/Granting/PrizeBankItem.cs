using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>A prize with the table and the bet under which it was won; its currencies are multiplied by both.</summary>
public sealed record PrizeBankItem(CatalogItem CatalogItem, string? VCMultiplierId, int Bet);
