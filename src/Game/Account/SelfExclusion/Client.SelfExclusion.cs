/*
 * Gives SelfExclusionService the credentials and the base address for its request.
 */
namespace Kestrane.Tolvik;

public sealed partial class Client
{
    internal Uri Address => baseUri;

    /// <summary>
    /// An empty answer is thrown inside Report, so it is handled like a failed call.
    /// </summary>
    public Task<SelfExclusionCredentialsResponse> GetSelfExclusionCredentials(SelfExclusionCredentialsRequest request) =>
        Report("GetSelfExclusionCredentials_Failed", async () =>
            Json.Read<SelfExclusionCredentialsResponse>(await AskProcedure("getcredentials", request))
            ?? throw new TolvikException("Empty response", TolvikErrorCode.Other));
}
