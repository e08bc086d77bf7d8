using Brumedo.Loyalty.Configuration;
using Brumedo.Loyalty.Exceptions;

namespace Brumedo.Loyalty.Session;

/// <summary>
/// Manages the player's login. Only one login runs at a time, and all callers share its result. If a caller cancels, only their waiting ends,
/// not the login.
/// </summary>
internal sealed class LoyaltySessionFacade(
    ILoyaltySessionApi sessionApi, ILoyaltyCondition<string> handoffConfirmCondition, string studioCode, string countryCode)
    : ISessionProvider
{
    // The lock is entered again by the login that starts while it is held.
    private readonly Lock gate = new();
    private Task inFlightAuth = Task.CompletedTask;
    private int generation;
    private LoyaltySession? currentSession;

    /// <summary>The number of logins. With it, a refused request can tell whether there has been another login since.</summary>
    public int SessionGeneration
    {
        get
        {
            lock (gate)
                return generation;
        }
    }

    public LoyaltySession GetSession()
    {
        lock (gate)
            return currentSession ?? new LoyaltySession(null, null);
    }

    public Task AuthenticateAsync(CancellationToken cancellation)
    {
        Task auth;
        lock (gate)
        {
            if (inFlightAuth.IsCompleted)
                inFlightAuth = RunAuthAsync();
            auth = inFlightAuth;
        }
        return auth.WaitAsync(cancellation);
    }

    /// <summary>Renews the login, unless there is a newer one than the observed generation.</summary>
    public Task RefreshIfStaleAsync(int observedGeneration, CancellationToken cancellation)
    {
        lock (gate)
        {
            bool isStale = !inFlightAuth.IsCompleted || observedGeneration == generation;
            return isStale ? AuthenticateAsync(cancellation) : Task.CompletedTask;
        }
    }

    private async Task RunAuthAsync()
    {
        try
        {
            // If the renewal is refused, the old tokens stay. The gateway identifies the player by them, and may accept them later.
            LoyaltySession known = GetSession();
            LoyaltySession fresh = known.AuthToken is null
                ? await EstablishSessionAsync().ConfigureAwait(false)
                : await sessionApi.RefreshAuthTokenAsync(known.AuthToken, countryCode, CancellationToken.None)
                    .ConfigureAwait(false);
            lock (gate)
            {
                currentSession = fresh;
                generation++;
            }
        }
        catch (Exception failure) when (failure is not (OperationCanceledException or LoyaltyException))
        {
            throw new LoyaltyException(LoyaltyOperations.NetworkAuth, LoyaltyOperations.NetworkAuthErrorMessage, failure);
        }
    }

    private async Task<LoyaltySession> EstablishSessionAsync()
    {
        SessionHandoff handoff = await sessionApi
            .CreateHandoffAsync(studioCode, SessionHandoffType.LOGIN, CancellationToken.None).ConfigureAwait(false);
        await handoffConfirmCondition.EnsureAsync(handoff.HandoffId, CancellationToken.None).ConfigureAwait(false);
        return await sessionApi.EstablishSessionAsync(handoff.HandoffId, CancellationToken.None).ConfigureAwait(false);
    }
}
