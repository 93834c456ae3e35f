#include "factions/headquarters/FactionDetailsLevelTabController.h"

#include "app/profile/inventory/InventoryModalsScript.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "factions/expeditions/FactionMissionsData.h"
#include "factions/headquarters/FactionItemsRedirectUIController.h"
#include "factions/headquarters/FactionManager.h"
#include "factions/headquarters/FactionMerchItemData.h"
#include "factions/headquarters/FactionTiersData.h"
#include "factions/members/AllianceData.h"
#include "factions/members/FactionPerksData.h"
#include "gacha/GrabBag.h"
#include "items/CurrencyData.h"
#include "items/RewardEntry.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

using Entry = FactionDetailsLevelTabEntry;

DESCRIBE(FactionLevelBenefit)
{
    TEMPLATE("Prefabs/Factions/LevelGift");
    FIELDS(icon, amountText)
    OPTIONAL_FIELDS(nameText, descriptionText)
    BUTTONS(OnClickBenefits)
}
DESCRIBE(FactionDetailsLevelTabEntry)
{
    TEMPLATE("Prefabs/Factions/Level");
    FIELDS(levelText, levelRequirementText, levelCheck, missionRequirement, missionName, missionCheck, benefits, benefitTile,
        benefitsCaption, reachedVeil, nextFrame)
}
DESCRIBE(FactionDetailsLevelTabController)
{
    TEMPLATE("Prefabs/Factions/Levels");
    FIELDS(levelText, xpText, xpProgress, factionItemImages, factionItemCounts, scrollerCtrl, tooltipTarget)
    BUTTONS(OnClickFactionItems, OnClickTooltip)
}

// ---- A level

void FactionLevelBenefit::Populate(const Ptr<FactionMerchItemData>& item, int amount)
{
    m_item = item;
    m_amount = amount;
    item->LoadPictureToImage(icon);
    Write(amountText, "x" + ZQXLocalization::GetFormattedNumber(amount));
    Write(nameText, item->Name());
    Write(descriptionText, item->Description());
}
void FactionLevelBenefit::OnClickBenefits()
{
    if (const Ptr<GrabBagData> bag = m_item->Bag()) InventoryModalsScript::ShowGrabBag(New<GrabBag>(bag, true), m_amount);
    else InventoryModalsScript::ShowReward(New<RewardEntry>(m_item->MerchItemID, m_amount));
}

// The merchandise that it adds. What the game doesn't know is left out.
void Entry::ShowBenefits(const FactionPerkDataItem& level, const Ref<SceneObject>& container, const Ref<SceneObject>& tile)
{
    Empty(container);
    const size_t count = std::min(level.RewardIDs.size(), level.RewardQuantities.size());
    for (size_t i = 0; i < count; ++i) {
        const int id = TFUtils::GetIntValue(Trim(level.RewardIDs[i]));
        const Ptr<FactionMerchItemData> item = FactionMerchItemDataManager::Instance().GetItemByID(id);
        if (!item) continue;
        Instantiate(tile, container)
            ->GetComponent<FactionLevelBenefit>()
            ->Populate(item, std::max(item->Quantity, 1) * level.RewardQuantities[i]);
    }
}

static std::string OutingTo(const FactionTiersData& tier)
{
    using Outings = FactionMissionsData;
    for (const Ptr<Outings>& outing : FactionMissionsDataManager::Instance().GetMissionsByType(Outings::MissionTypeType::TierUp))
        if (outing->upTier == TFUtils::GetIntValue(tier.ID)) return ZQXLocalization::Get(outing->MissionName());
    return "";
}

void Entry::Populate(const Ptr<FactionPerkDataItem>& row, const Ptr<AllianceData>& faction)
{
    const int level = TFUtils::GetIntValue(row->ID);
    const bool isReached = faction->Level >= level, isNext = level == faction->Level + 1;
    Write(levelText, isNext ? ZQXLocalization::Fill("!!FACTION_LEVEL_UP_NEXT_LEVEL_INFO_TEXT", level)
                            : ZQXLocalization::Get("!!R23_FACTION_LEVEL") + " " + Grouped(level));
    Write(levelRequirementText, ZQXLocalization::Fill("!!FACTION_XP_REQUIREMENT", level, ZQXLocalization::GetFormattedNumber(row->Exp)));
    Switch(levelCheck, isReached || (isNext && faction->XP >= faction->XPtoNext()));
    const FactionTiersDataManager& tiers = FactionTiersDataManager::Instance();
    const bool isTierUp = tiers.isFactionAtTierUpLevel(level);
    Switch(missionRequirement, isTierUp);
    if (isTierUp) Write(missionName, ZQXLocalization::Fill("!!FACTION_LEVEL_OUTING", OutingTo(*tiers.GetDataByUnlockLevel(level))));
    Switch(missionCheck, isReached);
    Switch(reachedVeil, isReached);
    Switch(nextFrame, isNext);
    ShowBenefits(*row, benefits, benefitTile);
    Switch(benefitsCaption, !row->RewardIDs.empty());
}

// ---- All of them

void FactionDetailsLevelTabController::Populate(const Ptr<AllianceData>& faction)
{
    _cachedAllianceData = faction;
    Write(levelText, Grouped(faction->Level));
    Write(xpText, FactionPerksDataManager::GetFactionExpStrings(faction->XP, faction->XPtoNext()));
    xpProgress->SetLimits(0, 1);
    xpProgress->SetValue(FactionPerksDataManager::GetFactionExpPercent(faction->XP, faction->XPtoNext()));
    FactionManager::MakeInstance();
    for (size_t i = 0; i < factionItemImages.size() && i < std::size(kFactionUpgradeItems); ++i) {
        const char* id = kFactionUpgradeItems[i].id;
        if (const Ptr<CurrencyData> item = CurrencyDataManager::Instance().GetData(id)) item->LoadTextureToImage(factionItemImages[i]);
        if (i < factionItemCounts.size()) Write(factionItemCounts[i], Grouped(FactionManager::Instance()->GetTokenCount(id)));
    }

    List<Ptr<ScrollerDataBase>> rows;
    Ptr<ScrollerDataBase> current;
    for (const Ptr<FactionPerkDataItem>& level : FactionPerksDataManager::Instance().GetDatabase()) {
        const auto row = New<ScrollerDataBase>();
        row->DataPopulateCallback = [level, faction](Ref<ScrollerTileCellView> cell, Ptr<ScrollerDataBase>, Ref<SceneObject>) {
            if (const Ref<Entry> entry = As<Entry>(cell)) entry->Populate(level, faction);
        };
        if (TFUtils::GetIntValue(level->ID) == faction->Level) current = row;
        rows.Add(row);
    }
    scrollerCtrl->SetData(rows);
    scrollerCtrl->Reset();
    if (current) scrollerCtrl->CenteringCell(current);
}

void FactionDetailsLevelTabController::OnClickFactionItems(int item)
{
    UIManager::Instance()->QueuePush(
        "frontEnd_faction_items_redirect", New<ScreenInfo>(ScreenInfo{{"selectedItem", item}, {"allianceData", _cachedAllianceData}}));
}
void FactionDetailsLevelTabController::OnClickTooltip()
{
    UIToolTipController::Instance()->Show(tooltipTarget, {}, ZQXLocalization::Get("!!FACTION_LEVEL_TAB_TOOLTIP"));
}
