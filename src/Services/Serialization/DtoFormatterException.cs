/*
 * Carries a message and, if given, the error behind it.
 */
namespace Jorn.Serialization;

public class DtoFormatterException(string message, Exception? innerException = null) : Exception(message, innerException);
