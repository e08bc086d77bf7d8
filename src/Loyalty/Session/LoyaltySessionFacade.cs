using Brumedo.Loyalty.Configuration;
using Brumedo.Loyalty.Exceptions;

namespace Brumedo.Loyalty.Session;

/// <summary>
/// Owns the player's login. Only one login runs at a time, and all callers share its result. A caller who cancels stops waiting; the login
/// goes on.
/// </summary>
internal sealed class LoyaltySessionFacade(
    ILoyaltySessionApi sessionApi, ILoyaltyCondition<string> handoffConfirmCondition, string studioCode, string countryCode)
    : ISessionProvider
{
    // Taken again by the login that is started under it.
    private readonly Lock gate = new();
    private Task inFlightAuth = Task.CompletedTask;
    private int generation;
    private LoyaltySession? currentSession;

    /// <summary>Counts the logins, so that a refused request can tell whether there has been another one since.</summary>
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

    /// <summary>Does nothing when there is a newer login than the one observed.</summary>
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
            // A refused renewal leaves the old pair: the gateway knows the player by it, and may take it again.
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
