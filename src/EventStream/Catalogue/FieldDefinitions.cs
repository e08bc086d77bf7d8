namespace Jorn.Events;

public enum ConfigFieldType
{
    Bool,
    String,
    Int,
    Long,
    Float,
    Double
}

public interface IFieldDefinition
{
    string Name { get; }
}

/// <summary>A field whose value is set on the ambient context.</summary>
public sealed class DynamicFieldDefinition(string name, ConfigFieldType configFieldType) : IFieldDefinition
{
    public ConfigFieldType Type { get; } = configFieldType;
    public string Name { get; } = name;
    public override string ToString() => $"{Name} : #{Type}";
}

/// <summary>A field whose value the ambient context computes for each event.</summary>
public sealed class EvaluatedFieldDefinition(string name, ConfigFieldType configFieldType) : IFieldDefinition
{
    public ConfigFieldType Type { get; } = configFieldType;
    public string Name { get; } = name;
    public override string ToString() => $"{Name} : Func<{Type}>";
}

/// <summary>A field that copies a value of the ambient context, under another name.</summary>
public sealed class ReferenceFieldDefinition(string name, IFieldDefinition referencedField) : IFieldDefinition
{
    public IFieldDefinition ReferencedField { get; } = referencedField;
    public string Name { get; } = name;
    public override string ToString() => $"{Name} : @{ReferencedField}>";
}

/// <summary>A field that always has the same value.</summary>
public sealed class StaticFieldDefinition(string name, string? value) : IFieldDefinition
{
    public string? Value { get; } = value;
    public string Name { get; } = name;
    public override string ToString() => $"{Name} : `{Value}`";
}
