#include "store/tiles/StoreOfferBonusTile.h"

#include "app/profile/inventory/InventoryModalsScript.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/Text.h"
#include "events/contests/superstars/CSSManager_R44.h"
#include "events/contests/superstars/UICSSBonusIconStore_R44.h"
#include "gacha/GrabBag.h"
#include "gacha/GrabBagData.h"
#include "gacha/GrabBagInfo.h"
#include "gacha/GrabBagManager.h"
#include "gacha/GrabBagMode.h"
#include "items/AsReceived.h"
#include "items/CurrencyData.h"
#include "items/RewardEntry.h"
#include "items/tiles/RewardTileScript.h"
#include "superstars/rows/PosterData.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(StoreOfferBonusTile)
{
    FIELDS(face)
    OPTIONAL_FIELDS(lblFactionBonus, cssBonusIcon)
    BUTTONS(OnClick)
}

void StoreOfferBonusTile::Populate(const Ptr<RewardEntry>& entry, float scale)
{
    if (!entry || !entry->ItemRewarded) return;
    mEntry = AsReceived(entry);
    face->Populate(mEntry, {.rootScale = scale});
    face->SetAmountText("x" + ZQXLocalization::GetFormattedNumber(AmountReceived(*mEntry)));
    Write(face->TPAmount, "");
    face->OnTap = Bind(this, [](StoreOfferBonusTile& self, const Ptr<RewardEntry>&) { self.OnClick(); });
    if (const Ref<LayoutElement> room = GetComponent<LayoutElement>()) {
        constexpr float kWidth = 132, kHeight = 148;
        room->SetMinWidth(kWidth * scale);
        room->SetMinHeight(kHeight * scale);
    }
    const List<Ptr<RBEEventData>> contests = CSSManager_R44::GetRBEEventsForCSS(entry->ItemRewarded);
    Switch(cssBonusIcon, !contests.empty());
    if (cssBonusIcon && !contests.empty()) cssBonusIcon->Populate(contests, false, UICSSIconLocation::LootStore);
}

void StoreOfferBonusTile::SetFactionBonusLabel(bool isFactionBonus)
{
    bFactionBonus = isFactionBonus;
    Switch(lblFactionBonus, isFactionBonus);
}

void StoreOfferBonusTile::OnClick()
{
    if (!mEntry) return;
    const Ptr<CurrencyData>& currency = mEntry->ItemRewarded->Currency;
    const bool opensBag = currency && currency->CurrencyCategory == CurrencyCategoryEnum::BagToken;
    const Ptr<GrabBagData> bag = opensBag ? GrabBagManager::GetFirstGrabBagInfoByTokenID(currency->ID) : nullptr;
    const std::string ofFaction = bFactionBonus ? ZQXLocalization::Get("!!OFFER_FACTION_BONUS_DESC") : "";
    if (bag) ShowGrabBagInfo(bag, ofFaction);
    else if (bFactionBonus) InventoryModalsScript::ShowReward(mEntry, {.noButtons = true, .bonus = true, .bonusText = ofFaction});
    else if (mEntry->IsSSPoster() || mEntry->GetItemType() == InventoryItemType::Skin)
        InventoryModalsScript::ShowReward(mEntry, {.noButtons = true});
    else face->OnClickDefault(mEntry);
}

void StoreOfferBonusTile::ShowGrabBagInfo(const Ptr<GrabBagData>& row, const std::string& bonusDescription)
{
    const Ptr<GrabBag> bag = New<GrabBag>();
    bag->Populate(row->ID, row, 1);
    UIManager::Instance()->QueuePush("frontEnd_grabBag",
        New<ScreenInfo>(ScreenInfo{{"grabbag_mode", GrabBagMode::InfoView}, {"grabbag_progress_description", std::string()},
            {"grabbag_reward_available", false}, {"custom_desc_bottom", bonusDescription}, {"grabbag", GrabBagInfo::OfAvailable(bag)}}),
        /*showOnTop=*/true);
}
