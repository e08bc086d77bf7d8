/*
 * Sends the player's new avatar and nickname to the server in one call, and translates a refusal
 * into a TolvikException.
 */
using Kestrane.Rules;
using Nakama;

namespace Kestrane.Tolvik;

public sealed partial class Client
{
    /// <summary>Throws <see cref="TolvikErrorCode.InsufficientFunds"/> when the player can't pay.</summary>
    public async Task UpdateAvatarAndNickname(string avatarKey, string nickname, bool isFree)
    {
        try
        {
            await CallForText(
                "UpdateProfile", new { avatarKey, nickname, isFree }, kind: CallKind.WishFor($"{nickname} with {avatarKey}", givesWay: true),
                details: $" | avatarKey: {avatarKey}, nickname: {nickname}, isFree: {isFree}");
        }
        catch (ApiResponseException refusal)
        {
            // The kind of refusal is recognised by its text alone, so INSUFFICIENT_FUNDS must
            // match the server's wording. Exceptions other than ApiResponseException pass through
            // unchanged.
            throw new TolvikException(refusal.Message, refusal.Message.Contains(RefusalTexts.INSUFFICIENT_FUNDS)
                ? TolvikErrorCode.InsufficientFunds
                : TolvikErrorCode.Other, refusal);
        }
    }
}
