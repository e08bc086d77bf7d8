using Kestrane.Rules;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>Goods on the terms that apply to one player at one time.</summary>
/// <param name="End">The time until which the goods can be bought on these terms.</param>
internal sealed record Sale(Goods Goods, DateTimeOffset Start, DateTimeOffset End, Sold Sold) : IOfferSection
{
    public Terms Terms => Goods.Terms;
    public int SectionId => Terms.Section_Id;
    public bool IsSequential => Terms.Is_Sequential;
    public bool IsBlocker => Terms.Is_Blocker;
    public List<int> UnblockItems => Terms.Unblock_Items;
    public string ChoiceGroup => Terms.Choice_Group;
    public int Usages => Sold.Usages;
    public int Availability => Terms.Limits.Availability;
    public bool IsBuyAll => OfferSections.BuysAll(Terms.Id);
    public bool IsGrandPrize => Terms.Is_Grand_Prize;
    public int PurchaseLimit => Terms.Is_Limited_Purchase_Amount ? Terms.Purchase_Limit : 0;
    public string? PopupName => Terms.Popup_Name;
    public List<Mission> Missions => Terms.Missions;
}
