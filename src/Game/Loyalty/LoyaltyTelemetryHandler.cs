/*
 * Turns failures into "error" events with the same four fields, whether or not there is an
 * exception behind them. The other loyalty classes call it with one of the event names below.
 */
using Brumedo.Loyalty.Exceptions;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Reports the program's failures, which don't stop the game.</summary>
internal static class LoyaltyTelemetryHandler
{
    public const string INITIALIZE_ERROR = "loyalty_initialize_error";
    public const string OPEN_WIDGET_ERROR = "loyalty_open_widget_error";
    public const string REFRESH_STATUS_ERROR = "loyalty_refresh_status_error";
    public const string HANDOFF_CONFIRM_ERROR = "loyalty_handoff_confirm_error";
    public const string PRIZE_RECEIVED_ERROR = "loyalty_prize_received_error";
    public const string START_FTUE_ERROR = "loyalty_start_ftue_error";
    public const string COMPLETE_FTUE_ERROR = "loyalty_complete_ftue_error";

    /// <summary>
    /// A LoyaltyException also names the operation that failed; for other exceptions that field
    /// stays empty. The stack trace is null if the exception was never thrown.
    /// </summary>
    public static void SendErrorEvent(string eventName, Exception exception) => SendErrorEvent(
        eventName, (exception as LoyaltyException)?.Operation ?? "", exception.Message, exception.GetType().Name, exception.StackTrace ?? "");

    /// <summary>
    /// Called directly when there is no exception, as for a refused handoff; type and stack then
    /// stay empty.
    /// </summary>
    public static void SendErrorEvent(string eventName, string operation, string message, string type = "", string stack = "") => Send(
        "error", eventName, ("loyalty_operation", operation), ("error_type", type), ("error_message", message.CutMessage()),
        ("error_stack_trace", stack.CutTrace()));
}
