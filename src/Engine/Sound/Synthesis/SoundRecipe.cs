using System.Text.Json;
using System.Text.Json.Serialization;

namespace Kestrane.Engine;

/// <summary>How a sound is made. All come out equally loud, but for what <see cref="Volume"/> says.</summary>
internal sealed record SoundRecipe
{
    private static readonly JsonSerializerOptions format = new(JsonSerializerDefaults.Web)
    {
        Converters = { new JsonStringEnumConverter() },
        ReadCommentHandling = JsonCommentHandling.Skip,
        AllowTrailingCommas = true,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
    };

    /// <summary>In decibels, against the others.</summary>
    public float Volume { get; init; }

    /// <summary>Where it starts over without a seam; 0 for a sound that ends.</summary>
    public float LoopSeconds { get; init; }

    /// <summary>How far its pitch goes up and down from one time to the next, in semitones. What rings must stay in tune.</summary>
    public float Variety { get; init; } = 0.12f;

    /// <summary>How much of the room around it is heard, from 0 to 1.</summary>
    public float Room { get; init; }

    public required SoundLayer[] Layers { get; init; }

    public static SoundRecipe Read(string text)
        => JsonSerializer.Deserialize<SoundRecipe>(text, format) ?? throw new JsonException("There is no recipe in it");
}
