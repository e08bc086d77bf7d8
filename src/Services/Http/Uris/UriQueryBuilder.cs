using System.Collections;
using System.Globalization;
using System.Reflection;
using System.Text;

namespace Brumedo.Http;

/// <summary>Builds an address with a query.</summary>
public sealed class UriQueryBuilder : IDisposable
{
    private readonly bool isFormData;
    private StringBuilder? text = StringBuilderPool.Get();
    private bool hasBaseUri, hasArguments;

    public UriQueryBuilder(string? baseUri, bool isFormData)
    {
        this.isFormData = isFormData;
        AppendBaseUri(baseUri);
    }

    private StringBuilder Text => text ?? throw new ObjectDisposedException(nameof(UriQueryBuilder));

    /// <param name="request">An object whose fields become the query's arguments.</param>
    public static string Build(object request, bool isFormData) => Build(null, request, isFormData);

    public static string Build(string? url, object request, bool isFormData)
    {
        if (request is IEnumerable<KeyValuePair<string, string>> pairs)
            return Build(url, pairs, isFormData);

        using UriQueryBuilder builder = new(url, isFormData);
        foreach (FieldInfo field in ReflectionUtil.GetFields(request))
        {
            foreach (string value in GetTexts(field, field.GetValue(request)))
                builder.AppendArgument(field.Name, value);
        }
        return builder.Build();
    }

    public static string Build(IEnumerable<KeyValuePair<string, string>> request, bool isFormData) =>
        Build(null, request, isFormData);

    public static string Build(string? url, IEnumerable<KeyValuePair<string, string>> pairs, bool isFormData)
    {
        using UriQueryBuilder builder = new(url, isFormData);
        foreach ((string key, string value) in pairs)
            builder.AppendArgument(key, value);
        return builder.Build();
    }

    public UriQueryBuilder AppendBaseUri(string? baseUri)
    {
        if (hasBaseUri)
            throw new InvalidOperationException();

        if (string.IsNullOrEmpty(baseUri))
            return this;

        Text.Append(baseUri);
        hasBaseUri = true;
        hasArguments = baseUri.Contains('?');
        return this;
    }

    public UriQueryBuilder AppendArgument(string key, string? value)
    {
        if (hasArguments)
            Text.Append('&');
        else if (hasBaseUri)
            Text.Append('?');

        hasArguments = true;
        Text.Append(UriUtil.Encode(key, isFormData)).Append('=').Append(UriUtil.Encode(value, isFormData));
        return this;
    }

    public UriQueryBuilder AppendArgument(string key, object value) => AppendArgument(key, ToText(value));

    public UriQueryBuilder AppendArgumentIf(bool condition, string name, object value) =>
        condition ? AppendArgument(name, value) : this;

    public string Build() => Text.ToString();
    public override string ToString() => Build();

    public void Dispose()
    {
        if (text is not null)
            StringBuilderPool.Return(text);
        text = null;
    }

    private static IEnumerable<string> GetTexts(FieldInfo field, object? value) => value switch
    {
        null => [],
        Enum number when field.FieldType.IsEnum => [number.ToString("D")],
        IEnumerable elements when field.FieldType.IsArray => elements.OfType<object>().Select(ToText),
        _ => [ToText(value)]
    };

    private static string ToText(object value)
    {
        ArgumentNullException.ThrowIfNull(value);
        return Convert.ToString(value, CultureInfo.InvariantCulture) ?? "";
    }
}
