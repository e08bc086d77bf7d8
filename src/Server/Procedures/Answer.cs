namespace Kestrane.Server;

/// <summary>
/// The result of a call. After a success, the status is 200 and the text is the payload; for a match, the code is the operation. After a
/// refusal, they are its status, message and code.
/// </summary>
internal sealed record Answer(int Status, string Text, long Code = 0);
