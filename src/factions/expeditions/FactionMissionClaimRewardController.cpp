#include "factions/expeditions/FactionMissionClaimRewardController.h"

#include "analytics/LKAnalyticsTransaction.h"
#include "app/home/BadgingSystemManager_R48.h"
#include "app/home/ScreenQueries.h"
#include "app/profile/inventory/InventoryModalsScript.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerReports.h"
#include "core/Follow.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/animation/Tween.h"
#include "engine/assets/Resources.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/system/Clock.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/expeditions/FactionMissionClaimRewardItem.h"
#include "factions/expeditions/FactionPROfficeData.h"
#include "factions/FactionReports.h"
#include "factions/headquarters/FactionHeadquartersRequests.h"
#include "factions/headquarters/FactionManager.h"
#include "factions/headquarters/FactionMerchItemData.h"
#include "factions/headquarters/FactionTiersData.h"
#include "factions/headquarters/MerchStoreItemDetails.h"
#include "factions/home/FactionBadgeType.h"
#include "factions/home/FactionHomeController_r47.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "items/CurrencyData.h"
#include "net/RequestBuilder.h"
#include "tutorial/TutorialController.h"
#include "ui/PlaySound.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

using OutingClaim = FactionMissionClaimRewardController;
using enum FactionMissionClaimRewardController::RewardState;

DESCRIBE(FactionMissionClaimRewardController)
{
    TEMPLATE("Prefabs/frontEnd_faction_mission_claim_reward");
    FIELDS(missionName, lbMissionDesc, lbFactionXP, lbFactionCredit, lbFactionCreditTotal, lbFactionMerchStore, lbSumFactionXP)
    FIELDS(lbSumFactionCredit, missionIcon, missionFrame, missionGlowEffect, sumFactionXP, listItemMerchStore, fxpTooltipTarget)
    FIELDS(skipButton, closeButton, merchItemPrefab, creditIcons)
    FIELD(steps).Size<RewardState>();
    BUTTONS(OnSkipClicked, OnNextAnimationClicked, OnCloseRewardClicked, ShowFXPTooltip, ShowFCurrencyInfo)
}

static constexpr const char* kCredit = "R47_FactionCurrency";
static bool IsMaxFactionLevel() { return AllianceManager::Instance()->PlayerAlliance->XPtoNext() < 1; }

// ---- The claim

Routine OutingClaim::PushRoutine(Ptr<ScreenInfo> info)
{
    slotID = info->Get<int>("slot_index");
    factionMissionResponseData = info->Get<Ptr<FactionMissionResponseData>>("mission_info");
    factionMissionData = factionMissionResponseData->missionData();
    if (factionMissionData) missionName->SetText(ZQXLocalization::Get(factionMissionData->MissionName()));
    if (factionMissionData) lbMissionDesc->SetText(ZQXLocalization::Get(factionMissionData->Description()));
    FactionManager::LoadMissionTypeImageInfo(factionMissionData, missionIcon, missionGlowEffect, missionFrame);
    const char* coin = MiscParams::Instance().NewExpeditionRewardCurrency ? "UI/Currency/Faction" : "UI/Currency/FactionOld";
    for (const Ref<Image>& icon : creditIcons) icon->SetSprite(Resources::Load<Sprite>(coin));
    for (int i = 0; i < steps.Count(); ++i) Switch(steps[size_t(i)], i == int(Waiting));
    Switch(skipButton, false);
    Switch(closeButton, false);
    startShowTime = Clock::Real();
    Follow(this, ICMultiplayerEvent::onProcessClaimFactionMissionReward, &OutingClaim::OnGetRewards);
    Claim();
    LKAnalyticsManager::TrackFactionProgression("faction_xp_earned", "complete_faction_mission");
    co_await UIScreen::PushRoutine(info);
}

void OutingClaim::Claim()
{
    const MessageCallback answered = Bind(this, &OutingClaim::CallbackClaimState);
    Multiplayer::ExecuteWithBlocking((FactionPROfficeData::IsToBeTaught() ? Multiplayer::TutorialClaimFactionMissionReward(answered)
                                                                          : Multiplayer::ClaimFactionMissionReward(slotID, answered))
            ->AlsoIfLost());
}

void OutingClaim::CallbackClaimState(bool success, const Value&)
{
    if (!success || !m_isClaimed) Leave();
}

void OutingClaim::OnGetRewards(const Value& reply)
{
    if (m_isClaimed || !reply.IsMap()) return;
    m_isClaimed = true;
    if (FactionPROfficeData::IsToBeTaught()) {
        TutorialController::Instance()->CompleteBlock("FactionR23_PROffice_P2");
        justFinishedMissionTutorial = true;
    } else factionMissionResponseData->LoadFromDict(reply);
    rewardData.LoadFormDict(reply);

    const Ptr<FactionTiersData> tier = FactionManager::Instance()->factionTierData();
    const bool isTierUp = factionMissionData && factionMissionData->MissionType == FactionMissionsData::MissionTypeType::TierUp;
    const int factor = std::max((tier ? tier->XpMultiplier : 1) - (isTierUp ? 1 : 0), 1); // the tier has risen by then
    const std::string xp = "x" + Grouped((factionMissionData ? factionMissionData->FactionXP : 0) * factor);
    lbFactionXP->SetText(xp);
    lbSumFactionXP->SetText(xp);
    lbFactionCredit->SetText("x" + Grouped(rewardData.currencyAmount));
    lbSumFactionCredit->SetText("x" + Grouped(rewardData.currencyAmount));
    lbFactionMerchStore->SetText("x" + Grouped(rewardData.merchItems.size()));
    SetPossibleItems();
    m_reveal = StartRoutine(ContinueReward());
}

void OutingClaim::SetPossibleItems()
{
    Empty(listItemMerchStore);
    listItemMerchStore->GetParent()->SetActive(!rewardData.merchItems.empty()); // with its heading
    const Value about = ValueMap{{"context", factionMissionData ? factionMissionData->MissionName() : ""}};
    const auto why = LKAnalyticsTransaction::Make("alliance", "complete_faction_mission", about);
    const auto report = [&](const std::string& id, const std::string& name, int amount, int balance) {
        LKAnalyticsManager::TrackGameTransaction(id, name, amount, balance, why);
    };
    if (const Ptr<CurrencyData> currency = CurrencyDataManager::Instance().GetData(kCredit))
        report(kCredit, currency->CurrencyNameUnlocalized(), rewardData.currencyAmount, MerchStoreItemDetails::Credit());
    for (int id : rewardData.merchItems) {
        const Ptr<FactionMerchItemData> row = FactionMerchItemDataManager::Instance().GetItemByID(id);
        if (!row) continue;
        const Ref<FactionMissionClaimRewardItem> tile = Instantiate(merchItemPrefab, listItemMerchStore);
        tile->Populate(row);
        report(row->MerchItemID, tile->itemNameUnlocalize, row->Quantity, row->Quantity);
    }
}

// ---- One thing after the other

FactionMissionClaimRewardController::RewardState OutingClaim::StateAfter(RewardState state) const
{
    if (state == ShowFactionCredit && rewardData.merchItems.empty()) return Done;
    return state == Done ? Done : RewardState(int(state) + 1);
}

// Not before the player has seen who is back.
Routine OutingClaim::ContinueReward()
{
    constexpr double kShortest = 1;
    co_await RealSeconds(float(std::max(startShowTime + kShortest - Clock::Real(), 0.0)));
    Switch(skipButton, true);
    m_reveal = StartRoutine(ShowReward(ShowFactionXP));
}

Routine OutingClaim::ShowReward(RewardState from)
{
    constexpr float kSeconds[] = {0, 1.5f, 2.5f, 2.5f, 0};
    for (currentState = from;; currentState = StateAfter(currentState)) {
        if (currentState == ShowFactionXP && IsMaxFactionLevel()) continue;
        for (int i = 0; i < steps.Count(); ++i) Switch(steps[size_t(i)], i == int(currentState));
        m_counting.Stop();
        if (currentState == ShowFactionCredit)
            m_counting =
                StartRoutine(AddCreditEffect(MerchStoreItemDetails::Credit() - rewardData.currencyAmount, rewardData.currencyAmount));
        if (currentState == Done) break;
        co_await RealSeconds(kSeconds[int(currentState)]);
    }
    Switch(skipButton, false);
    Switch(closeButton, true);
    Switch(sumFactionXP, !IsMaxFactionLevel());
    for (const Ref<SceneObject>& tile : listItemMerchStore->Children()) tile->GetTransform().SetLocalScale({0, 0, 1});
    for (const Ref<SceneObject>& tile : listItemMerchStore->Children()) {
        Tween::Scale(tile, {1, 1, 1}, 0.3f);
        PlaySound("Sounds/Pop");
        co_await RealSeconds(0.2f);
    }
}

Routine OutingClaim::AddCreditEffect(int start, int reward)
{
    constexpr int kPulses = 5;
    const Ref<SceneObject> label = &lbFactionCreditTotal->GetObject();
    lbFactionCreditTotal->SetText("x" + Grouped(start));
    co_await RealSeconds(0.5f);
    for (int pulse = 1; pulse <= kPulses; ++pulse) {
        PlaySound("Sounds/Count");
        co_await Tween::Scale(label, {1.2f, 1.2f, 1}, 0.04f).InRealTime();
        lbFactionCreditTotal->SetText("x" + Grouped(start + (pulse == kPulses ? reward : reward / kPulses * pulse)));
        co_await Tween::Scale(label, {0.9f, 0.9f, 1}, 0.04f).InRealTime();
        co_await Tween::Scale(label, {1, 1, 1}, 0.02f).InRealTime();
    }
}

void OutingClaim::OnSkipClicked()
{
    if (currentState == Waiting || currentState == Done) return;
    m_reveal.Stop();
    m_reveal = StartRoutine(ShowReward(Done));
}
void OutingClaim::OnNextAnimationClicked()
{
    if (currentState == Waiting || currentState == Done) return;
    m_reveal.Stop();
    m_reveal = StartRoutine(ShowReward(StateAfter(currentState)));
}

void OutingClaim::ShowFXPTooltip()
{
    UIToolTipController::Instance()->Show(fxpTooltipTarget,
        {.tailDirection = UIToolTipController::TailDirection::AutoUpDown, .fixedWidth = 360},
        ZQXLocalization::Get("!!R23_PM_SUMMARY_TOOLTIP_FXP"));
}

void OutingClaim::ShowFCurrencyInfo()
{
    if (const Ptr<CurrencyData> currency = CurrencyDataManager::Instance().GetData(kCredit))
        InventoryModalsScript::ShowGeneric({.texturePath = currency->IconTexture,
            .title = currency->CurrencyNameUnlocalized(),
            .description = currency->Description,
            .amount = rewardData.currencyAmount});
}

// ---- Back to the faction's home. A claim that has failed leaves everything as it was.

void OutingClaim::OnCloseRewardClicked()
{
    if (currentState == Done) Leave();
}
void OutingClaim::Leave()
{
    if (std::exchange(m_isClosed, true)) return;
    CloseScreen();
    factionMissionResponseData->OnChangeChangeData(); // its tile can be pressed again
    const Ref<FactionHomeController_r47> home = FindOnStack<FactionHomeController_r47>();
    if (home) home->UpdateExpeditionBadgesOnChanged();
    if (!m_isClaimed) return;
    if (home && justFinishedMissionTutorial) home->StartFactionR23TutorialPart2Ending();
    if (home) home->PlayExpeditionRewardAnim(slotID);
    Preferences::SetText("LAST_SEEN_EXPEDITION", "0");
    if (const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance())
        badges->SetBadgeState(BadgeGroup::Faction, NameOf(FactionBadgeType::NewExpeditionAvailable), true);
}
