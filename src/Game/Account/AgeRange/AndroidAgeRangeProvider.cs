/*
 * Turns the answer or failure of the age signals into an AgeRangeResult, so that AgeRangeService
 * can decide by value what to cache. An answer goes through GetStatus and carries no error; an
 * AgeSignalsException becomes Failed, with its code sorted by GetErrorType. Cancellation isn't
 * translated and reaches the caller.
 */
using System.Globalization;
using Kestrane.Platform;

namespace Kestrane.AgeRange.Providers;

/// <summary>Translates the device's age signals into whether the user may play.</summary>
public sealed class AndroidAgeRangeProvider(IAgeSignals signals)
{
    private const int MIN_AGE = 18;

    /// <summary>Asks the device for the user's age. Never throws.</summary>
    public async Task<AgeRangeResult> VerifyAge()
    {
        try
        {
            return new AgeRangeResult(GetStatus(await signals.CheckAgeSignals()));
        }
        catch (AgeSignalsException failure)
        {
            return new AgeRangeResult(
                AgeRangeStatus.Failed, GetErrorType(failure.ErrorCode), failure.Message, failure.ErrorCode.ToString(CultureInfo.InvariantCulture));
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            // There is no code to sort here, so the failure counts as missing support, which
            // AgeRangeService caches.
            return new AgeRangeResult(AgeRangeStatus.Failed, AgeRangeErrorType.ApiSupportError, failure.Message);
        }
    }

    /// <summary>
    /// A declared user needs a lower age of at least 18: 18 gives Verified, 17 gives Denied, and so
    /// does a missing age, because null is not &gt;= 18. Statuses that no arm names end as
    /// Verified.
    /// </summary>
    private static AgeRangeStatus GetStatus(AgeSignalsResult result) => result.UserStatus switch
    {
        AgeSignalsUserStatusConstants.Supervised or AgeSignalsUserStatusConstants.SupervisedApprovalPending
            or AgeSignalsUserStatusConstants.SupervisedApprovalDenied => AgeRangeStatus.Denied,
        AgeSignalsUserStatusConstants.Unknown => AgeRangeStatus.Unknown,
        AgeSignalsUserStatusConstants.Declared when result.AgeLower is not >= MIN_AGE => AgeRangeStatus.Denied,
        _ => AgeRangeStatus.Verified
    };

    /// <summary>
    /// The choice decides when the device is asked again: after TransientError at the next check,
    /// after the other two only when the cached Failed has expired.
    /// </summary>
    private static AgeRangeErrorType GetErrorType(int code) => code switch
    {
        AgeSignalsErrorCodeConstants.ApiNotAvailable or AgeSignalsErrorCodeConstants.PlayStoreNotFound
            or AgeSignalsErrorCodeConstants.PlayServicesNotFound or AgeSignalsErrorCodeConstants.PlayStoreVersionOutdated
            or AgeSignalsErrorCodeConstants.PlayServicesVersionOutdated or AgeSignalsErrorCodeConstants.AppNotOwned
            or AgeSignalsErrorCodeConstants.SdkVersionOutdated => AgeRangeErrorType.ApiSupportError,
        AgeSignalsErrorCodeConstants.NetworkError or AgeSignalsErrorCodeConstants.CannotBindToService
            or AgeSignalsErrorCodeConstants.ClientTransientError or AgeSignalsErrorCodeConstants.InternalError
            => AgeRangeErrorType.TransientError,
        _ => AgeRangeErrorType.Unknown
    };
}
