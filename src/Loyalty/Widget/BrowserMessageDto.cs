#pragma warning disable IDE1006 // Named as they are sent.
using Brumedo.Loyalty.Widget;

namespace Brumedo.Loyalty.Dto;

/// <summary>A message between the game and the program's page.</summary>
internal sealed class BrowserMessageDto<T>
{
    public const string LoginAction = WidgetMessages.WidgetLoginMetadata;

    /// <summary>A value of <see cref="WidgetMessages"/>.</summary>
    public string? action;
    public string? sender;
    public T? payload;
}
