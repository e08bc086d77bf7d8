namespace Kestrane.Tolvik;

/// <summary>With whom the player builds, in the order in which they have agreed on it, and how far each house is.</summary>
public sealed class PartnershipScoresHandler
{
    private readonly Dictionary<string, PartnershipScore> partnershipScores = [];

    /// <summary>What partners have done and the player hasn't seen yet: their new scores.</summary>
    private readonly Dictionary<string, int> pendingPartnerScoreUpdates = [];
    private readonly List<string> partnerUserIds = [];

    public PartnershipScoresHandler(PartnershipScoreEventState? known)
    {
        foreach (string id in known?.partner_user_ids ?? [])
            AddPartner(id);
        Update(known?.partnership_scores ?? []);
    }

    public IReadOnlyList<string> PartnerUserIds => partnerUserIds;

    /// <summary>False when they build together already.</summary>
    public bool AddPartner(string id)
    {
        if (!partnershipScores.TryAdd(id, new PartnershipScore(0, 0)))
            return false;

        partnerUserIds.Add(id);
        return true;
    }

    /// <summary>Takes what the server says.</summary>
    public void Update(IReadOnlyDictionary<string, PartnershipScoreStatus> statuses)
    {
        foreach ((string id, PartnershipScoreStatus status) in statuses)
        {
            AddPartner(id);
            SetPendingUpdate(id, status.currentPartnerScore);
            Set(id, new PartnershipScore(status.userScore, status.lastSeenPartnerScore));
        }
    }

    public PartnershipScore? GetPartnershipScore(string id) => partnershipScores.GetValueOrDefault(id);

    /// <summary>What has been seen waits no more.</summary>
    public void Set(string id, PartnershipScore score)
    {
        partnershipScores[id] = score;
        if (GetPendingUpdate(id) <= score.PartnerScore)
            pendingPartnerScoreUpdates.Remove(id);
    }

    /// <summary>-1 when there is none.</summary>
    public int GetPendingUpdate(string id) => pendingPartnerScoreUpdates.GetValueOrDefault(id, -1);

    /// <summary>The partner has done more. What is known already changes nothing.</summary>
    public void SetPendingUpdate(string id, int score)
    {
        if (score > Math.Max(GetPendingUpdate(id), partnershipScores.GetValueOrDefault(id)?.PartnerScore ?? 0))
            pendingPartnerScoreUpdates[id] = score;
    }
}
