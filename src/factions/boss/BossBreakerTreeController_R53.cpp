#include "factions/boss/BossBreakerTreeController_R53.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/inventory/InventoryModalsScript.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/boss/BossBreakerItem.h"
#include "factions/FactionEvents.h"
#include "items/CurrencyData.h"
#include "items/RewardEntry.h"
#include "net/RequestBuilder.h"
#include "superstars/hub/RosterSuperstarTokensRequirementController.h"
#include "superstars/model/SuperstarRequests.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/PlaySound.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(BossBreakerTreeController_R53)
{
    TEMPLATE("Prefabs/fb_boss_breaker_tree");
    FIELDS(list, infoButton, tilePrefab, currencyIcon, currencyAmount)
    BUTTONS(OnClickInfo, OnClickCurrency, OnClickAddCurrencyButton)
}
DESCRIBE(BossBreakerTreeTileScript_R53)
{
    FIELDS(icon, currencyIcon, levelUpImage, levelText, nameText, descriptionText, costText, levelUpText, requirementText, equipButton,
        equippedLabel, levelUpObject, maxLevelObject, requirementObject, affordableColor, tooDearColor)
    OPTIONAL_FIELDS(lockedLook, equippedLook, effectRoot, levelUpEffect, equipEffect, clickableSound, notClickableSound)
    BUTTONS(UpgradeBossBreaker, EquipBossBreaker)
}

// ---- The tab

void BossBreakerTreeController_R53::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::OnBossBreakerUpgraded, &BossBreakerTreeController_R53::OnBossBreakerUpgraded);
    Follow(this, ICMultiplayerEvent::OnBossBreakerEquipped, &BossBreakerTreeController_R53::OnBossBreakerEquipped);
}

void BossBreakerTreeController_R53::Populate(Ptr<ScreenInfo> info)
{
    wrestlerItem = info ? info->TryGet<Ptr<WrestlerItem>>(INFO_WRESTLER) : nullptr;
    Empty(list);
    m_tiles.clear();
    if (!wrestlerItem) return;
    cData = CurrencyDataManager::Instance().GetCurrencyData(wrestlerItem->GetSubClassCurrencyID());
    if (cData) cData->LoadTextureToImage(currencyIcon);
    UpdateCurrencyAmount();
    for (const Ptr<BossBreakerItem>& breaker : wrestlerItem->BossBreakerSet) {
        const auto tile = Instantiate(&tilePrefab->GetObject(), list)->GetComponent<BossBreakerTreeTileScript_R53>();
        tile->Populate(breaker, this);
        m_tiles.Add(tile);
    }
}

void BossBreakerTreeController_R53::Refresh()
{
    m_equipping.Stop();
    UpdateCurrencyAmount();
    for (const Ref<BossBreakerTreeTileScript_R53>& tile : m_tiles)
        if (tile) tile->UpdateUI(); // the page may be closing
}

void BossBreakerTreeController_R53::ShowEquipped(const Ref<BossBreakerTreeTileScript_R53>& tile)
{
    m_equipping.Stop(); // another one that was pressed just before
    DeactiveAllBossBreakers();
    m_equipping = StartRoutine(ShowEquippedSoon(tile));
}
Routine BossBreakerTreeController_R53::ShowEquippedSoon(Ref<BossBreakerTreeTileScript_R53> tile)
{
    co_await Seconds(0.3f);
    if (tile) tile->ShowState(BossBreakerTreeTileScript_R53::State::Equipped);
}
void BossBreakerTreeController_R53::DeactiveAllBossBreakers()
{
    using enum BossBreakerTreeTileScript_R53::State;
    for (const Ref<BossBreakerTreeTileScript_R53>& tile : m_tiles)
        if (tile && tile->GetState() == Equipped) tile->ShowState(Unlocked);
}

void BossBreakerTreeController_R53::UpdateCurrencyAmount()
{
    currentCurrencyAmount = wrestlerItem ? PlayerInfoScript::Resources().GetCurrencyAmount(wrestlerItem->GetSubClassCurrencyID()) : 0;
    UpdateFakeUICurrencyAmount(0);
}
void BossBreakerTreeController_R53::UpdateFakeUICurrencyAmount(int cost)
{
    currentFakeCurrencyAmount = currentCurrencyAmount - cost;
    Write(currencyAmount, ZQXLocalization::GetFormattedNumber(currentFakeCurrencyAmount));
}

void BossBreakerTreeController_R53::OnClickInfo()
{
    UIToolTipController::Instance()->Show(
        infoButton, {.tailDirection = UIToolTipController::TailDirection::Auto}, ZQXLocalization::Get("!!R53_BOSS_BREAKER_INFO"));
}
void BossBreakerTreeController_R53::OnClickCurrency()
{
    if (cData) InventoryModalsScript::ShowReward(New<RewardEntry>(std::string(cData->ID) + ":" + std::to_string(currentCurrencyAmount)));
}
void BossBreakerTreeController_R53::OnClickAddCurrencyButton() { OfferCurrency(cData); }
void BossBreakerTreeController_R53::OfferCurrency(const Ptr<CurrencyData>& currency)
{
    using Where = RosterSuperstarTokensRequirementController;
    if (!currency || !UIManager::Instance()->IsIdle()) return;
    UIManager::Instance()->QueuePush(Where::PREFAB_NAME, New<ScreenInfo>(ScreenInfo{{Where::Info_Current_Token, currency},
                                                             {Where::Info_Upsell_Type, Where::UpsellType::CurrencyRequirement}}));
}

// ---- A boss breaker

void BossBreakerTreeTileScript_R53::Populate(const Ptr<BossBreakerItem>& breaker, const Ref<BossBreakerTreeController_R53>& itsTree)
{
    bossBreakerItem = breaker;
    tree = itsTree;
    if (!breaker || !breaker->Form) return;
    ZQXResourceManager::LoadOnDemandLooseTextureToImage(breaker->Form->icon(), icon);
    Write(nameText, ZQXLocalization::Get(breaker->Form->name()));
    if (tree->cData) tree->cData->LoadTextureToImage(currencyIcon);
    UpdateUI();
}

// All that changes with the level; also as it will be while the server is still asked.
void BossBreakerTreeTileScript_R53::ShowLevel(const BossBreakerItem& breaker, int64_t owned)
{
    const Ptr<BossBreakerTriggerScriptData> script = breaker.GetPrimaryTriggerScriptData();
    const std::string seconds = "<color=@mint>" + std::to_string(breaker.GetChargeTime()) + "</color>";
    const std::string ready = ReplaceAll(ZQXLocalization::Get("!!R53_BOSSBREAKER_COOLDOWN_DESC"), "<cooldown>", seconds);
    Write(descriptionText, (script ? script->DescColor() : "") + "\n" + ready);
    Write(levelText, breaker.IsUnlocked ? ZQXLocalization::Fill("!!BOSS_BREAKER_AT", breaker.GetShownLevel()) : "");
    const std::optional<int> cost = breaker.GetNextCost();
    currentLevelUpCost = cost.value_or(0);
    upgradeAble = cost && owned >= *cost;
    Write(costText, ZQXLocalization::GetFormattedNumber(currentLevelUpCost));
    levelUpImage->SetColor(upgradeAble ? affordableColor : tooDearColor);
    Switch(levelUpObject, bool(cost));
    Switch(maxLevelObject, !cost);
}

void BossBreakerTreeTileScript_R53::UpdateUI()
{
    if (!bossBreakerItem || !bossBreakerItem->Form || isUpgrading) return;
    ShowLevel(*bossBreakerItem, tree->GetFakeAmount());
    const std::string missing = GetMissingRequirement();
    Switch(requirementObject, !missing.empty());
    Write(requirementText, missing);
    if (!missing.empty()) Switch(levelUpObject, false);
    Write(levelUpText, ZQXLocalization::Get(bossBreakerItem->IsUnlocked ? "!!R53_BOSS_BREAKER_LEVEL_UP" : "!!R53_BOSS_BREAKER_UNLOCK"));
    const Ptr<BossBreakerItem>& equipped = tree->wrestlerItem->equipedBossBreaker;
    const bool isEquipped = equipped && equipped->GetID() == bossBreakerItem->GetID();
    ShowState(!bossBreakerItem->IsUnlocked ? State::Locked : isEquipped ? State::Equipped : State::Unlocked);
}

void BossBreakerTreeTileScript_R53::ShowState(State state)
{
    uiState = state;
    Switch(lockedLook, state == State::Locked);
    Switch(equippedLook, state == State::Equipped);
    Switch(equipButton, state == State::Unlocked && tree->wrestlerItem->IsPlayerHas());
    Switch(equippedLabel, state == State::Equipped);
}

std::string BossBreakerTreeTileScript_R53::GetMissingRequirement() const
{
    const BBLevelUnlockRequirement needed = bossBreakerItem->GetNextRequirement();
    const WrestlerItem& superstar = *tree->wrestlerItem;
    if (!superstar.IsPlayerHas()) return ZQXLocalization::Get("!!BOSS_BREAKER_NOT_YOURS");
    const int value = needed.requirementValue;
    switch (needed.requirementType) {
    case BBLevelUnlockRequirementType::WrestlerRarity:
        if (superstar.Form->TierRarityToInt() >= value) return {};
        return ZQXLocalization::Fill("!!R53_BOSS_BREAKER_SS_REQUIRE", WrestlerDataManager::TierRarityToString(value));
    case BBLevelUnlockRequirementType::AllBossBreakerLevel: {
        const bool isMet = std::ranges::all_of(superstar.BossBreakerSet,
            [&](const Ptr<BossBreakerItem>& one) { return one->GetID() == bossBreakerItem->GetID() || one->Level >= value; });
        return isMet ? std::string() : ZQXLocalization::Fill("!!R53_BOSS_BREAKER_BB_LEVEL_REQUIRE", value);
    }
    case BBLevelUnlockRequirementType::None: break;
    }
    return {};
}

// The next level shows at once. Whatever the server says, all is drawn anew then.
void BossBreakerTreeTileScript_R53::UpgradeBossBreaker()
{
    if (isUpgrading || !bossBreakerItem) return;
    if (!upgradeAble) {
        PlaySound(notClickableSound);
        return BossBreakerTreeController_R53::OfferCurrency(tree->cData);
    }
    PlaySound(clickableSound);
    if (levelUpEffect) Instantiate(levelUpEffect, effectRoot);
    isUpgrading = true;
    const MessageCallback done = Bind(this, [](BossBreakerTreeTileScript_R53& self, bool, const Value&) {
        self.isUpgrading = false;
        if (self.tree) self.tree->Refresh();
    });
    Multiplayer::ExecuteWithBlocking(
        Multiplayer::UpgradeBossBreaker(std::string(bossBreakerItem->GetID()), std::string(tree->wrestlerItem->Form->ID), done)
            ->AlsoIfLost());
    tree->UpdateFakeUICurrencyAmount(currentLevelUpCost);
    ShowLevel(BossBreakerItem(bossBreakerItem->Form, bossBreakerItem->Level + 1, true), tree->GetFakeAmount());
}

void BossBreakerTreeTileScript_R53::EquipBossBreaker()
{
    if (!bossBreakerItem || uiState != State::Unlocked || isUpgrading) return;
    tree->ShowEquipped(this);
    const MessageCallback done = Bind(&*tree, [](BossBreakerTreeController_R53& self, bool, const Value&) { self.Refresh(); });
    Multiplayer::EquipBossBreaker(std::string(bossBreakerItem->GetID()), std::string(tree->wrestlerItem->Form->ID), done)
        ->AlsoIfLost()
        ->Execute();
    if (equipEffect) Instantiate(equipEffect, effectRoot);
}
