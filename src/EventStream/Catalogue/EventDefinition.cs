/*
 * Holds one catalogue entry, decides from a user's seed whether that user sends the event, and
 * supplies the field values known from the catalogue or the ambient context.
 */
namespace Jorn.Events;

/// <param name="percent">The percentage of users who send the event.</param>
public sealed class EventDefinition(IReadOnlyDictionary<string, IFieldDefinition> fieldDefinitions, double percent, string name)
{
    public IReadOnlyDictionary<string, IFieldDefinition> Fields { get; } = fieldDefinitions;
    public string Name { get; } = name;
    public double Percent { get; } = percent;

    /// <summary>
    /// For seeds from 0 up the remainder is 0 to 99: with a Percent of 25, seed 124 gives 24 and is
    /// in, while seed 125 gives 25 and is out.
    /// </summary>
    internal bool IsSentBy(int userSeed) => Percent > userSeed % 100;

    /// <summary>Adds the definition's fields to those of an event.</summary>
    internal void AddFields(Dictionary<string, object?> fields, IAmbientContext context)
    {
        foreach (IFieldDefinition definition in Fields.Values)
        {
            object? value = definition switch
            {
                ReferenceFieldDefinition reference => context.GetValue(reference.ReferencedField.Name),
                StaticFieldDefinition constant => constant.Value,
                _ => null
            };
            // Other kinds of definition yield null and add no field. Add throws if two definitions
            // have the same Name.
            if (value is not null)
                fields.Add(definition.Name, value);
        }
    }
}
