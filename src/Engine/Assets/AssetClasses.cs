using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;

namespace Kestrane.Engine;

/// <summary>
/// Finds the classes with an <see cref="AssetAttribute"/> in an assembly's metadata tables. Reflection would load every class while the
/// player waits for the window.
/// </summary>
internal static unsafe class AssetClasses
{
    /// <summary>In the order in which the assembly has them.</summary>
    public static IEnumerable<Type> Find(Assembly assembly)
    {
        if (!assembly.TryGetRawMetadata(out byte* tables, out int length))
            return assembly.GetTypes().Where(static type => type.IsDefined(typeof(AssetAttribute), inherit: false));

        MetadataReader reader = new(tables, length);
        List<Type> found = [];
        foreach (CustomAttributeHandle handle in reader.CustomAttributes)
        {
            CustomAttribute attribute = reader.GetCustomAttribute(handle);
            if (attribute.Parent.Kind == HandleKind.TypeDefinition && IsAsset(reader, attribute.Constructor))
                found.Add(assembly.ManifestModule.ResolveType(MetadataTokens.GetToken(attribute.Parent)));
        }

        return found;
    }

    private static bool IsAsset(MetadataReader reader, EntityHandle constructor) =>
        constructor.Kind == HandleKind.MemberReference
        && reader.GetMemberReference((MemberReferenceHandle)constructor).Parent is { Kind: HandleKind.TypeReference } type
        && reader.StringComparer.Equals(reader.GetTypeReference((TypeReferenceHandle)type).Name, nameof(AssetAttribute));
}
