namespace Kestrane.Tolvik;

internal sealed class CharacterProvider : IBundleItemProvider
{
    public IBundleItem GetBundleItem(CatalogItem source) => new CharacterBundle(source);
}
