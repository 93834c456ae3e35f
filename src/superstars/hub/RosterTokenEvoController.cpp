#include "superstars/hub/RosterTokenEvoController.h"

#include "app/profile/inventory/InventoryTileScript.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Text.h"
#include "events/missions/GameAchievementData.h"
#include "superstars/evolve/EvoSequenceController.h"
#include "superstars/hub/TokenOffer.h"
#include "superstars/hub/UpgradeRules.h"
#include "superstars/model/EvoParams.h"
#include "superstars/model/ShardDataManager.h"
#include "superstars/model/SuperstarRequests.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/EvoTableData.h"
#include "superstars/rows/TokenData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/rows/XPTableData.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/TemplateParts.h"

DESCRIBE(RosterTokenEvoController)
{
    TEMPLATE("Prefabs/frontEnd_roster_management_evo");
    FIELDS(TokenTemplate, TokenGrid, mTextEvo, MaxLevelAfterEvo, EvoCost, mButtonText)
    BUTTONS(OnClickEvo, OnClickBack)
}

bool RosterTokenEvoController::IsEvoRequiredTokenMeet(std::string_view wrestlerID, bool includeShards)
{
    const Ptr<WrestlerData> row = WrestlerDataManager::Instance().GetData(wrestlerID);
    EvoTableDataManager& table = EvoTableDataManager::Instance();
    if (!row || !table.GetEvoRequiredTokenInfo(row->EvoParameter()).IsOwned()) return false;
    const Ptr<EvoTableData> step = includeShards ? table.GetData(row->EvoParameter()) : nullptr;
    return !step || step->ShardAmount <= 0 || (row->SSGroup() && ShardDataManager::GetShardAmount(*row->SSGroup()) >= step->ShardAmount);
}

Routine RosterTokenEvoController::PushRoutine(Ptr<ScreenInfo> info)
{
    const ScreenInfo given = info ? *info : ScreenInfo();
    const bool isFusion = Parse(given.TryGet<std::string>("Mode"), MenuMode::Evo) == MenuMode::Fuse;
    LKResourceData& owned = PlayerInfoScript::Resources();
    mTargetSS = owned.GetWrestler(given.TryGet<std::string>(isFusion ? "SS_Fused" : "SS_Org"));
    if (!mTargetSS) mTargetSS = owned.GetCurrentWrestler();
    Populate();
    co_await UIScreen::PushRoutine(info);
    if (isFusion) CelebrateFusion(given);
}

void RosterTokenEvoController::OnFocus()
{
    if (const Ptr<WrestlerItem> owned = PlayerInfoScript::Resources().GetWrestlerFromGroupId(mTargetSS->Form->GroupID())) mTargetSS = owned;
    Populate();
    UIScreen::OnFocus();
}

int64_t RosterTokenEvoController::Cost() const
{
    return EvoParams::Instance().EvoCostInSoftCurrency(mTargetSS->Form->Rarity() - 1, mTargetSS->Form->Tier());
}

void RosterTokenEvoController::Populate()
{
    Empty(TokenGrid);
    const EvoRequiredTokenInfo required = EvoTableDataManager::Instance().GetEvoRequiredTokenInfo(mTargetSS->Form->EvoParameter());
    const Map<std::string, int> amounts = required.GetRequiredTokenAmounts();
    for (const Ptr<TokenData>& token : required.GetCombinedSortedTokens())
        Instantiate(TokenTemplate, TokenGrid)
            ->GetComponent<InventoryTileScript>()
            ->PopulateEvoTokens(token, amounts.Get(token->ID), Bind(this, &RosterTokenEvoController::OnClickTokenTile));
    Write(mTextEvo, mTargetSS->Form->Name());
    Write(MaxLevelAfterEvo, std::to_string(mTargetSS->Level()) + " / " + std::to_string(mTargetSS->Form->MaxLevelAfterEvo()));
    Write(EvoCost, std::to_string(Cost()));
    Write(mButtonText, ZQXLocalization::Get(mTargetSS->CanEvolve() ? "!!BUTTON_EVO" : "!!BUTTON_AWAKENING"));
}

void RosterTokenEvoController::OnClickTokenTile(Ref<InventoryTileScript>)
{
    if (!IsEvoRequiredTokenMeet(mTargetSS->Form->ID, false)) TokenOffer::Show(*mTargetSS, nullptr);
}

// ---- Evolving

void RosterTokenEvoController::OnClickEvo()
{
    if (!IsEvoRequiredTokenMeet(mTargetSS->Form->ID, false)) return TokenOffer::Show(*mTargetSS, nullptr);
    const Ref<SimplePopupController> popups = SimplePopupController::Instance();
    if (PlayerInfoScript::Resources().SoftCurrency() < Cost())
        return popups->ShowNotEnoughSoftCurrencyLong(
            ZQXLocalization::Get("!!NEED_MONEY_DESCRIPTION"), Cost(), true, ZQXLocalization::Get("!!NEED_MONEY_TITLE"));
    const UpgradeRules::Question question = UpgradeRules::AskToEvolve(*mTargetSS, Cost());
    popups->ShowPrompt(question.title, question.body, Bind(this, &RosterTokenEvoController::EvoWrestler), nullptr);
}

void RosterTokenEvoController::EvoWrestler()
{
    m_report = UpgradeReport(*mTargetSS);
    const MessageCallback answered =
        Bind(this, [](RosterTokenEvoController& self, bool success, const Value&) { self.EvoCallback(success); });
    UpgradeRules::Send(mTargetSS->CanEvolve() ? EvoSequenceMode::Evo : EvoSequenceMode::Enhance,
        Multiplayer::EvoWrestler(std::string(mTargetSS->Form->ID), answered), answered);
}

void RosterTokenEvoController::EvoCallback(bool success)
{
    const Ptr<WrestlerItem> before = mTargetSS;
    const Ptr<WrestlerItem> evolved = PlayerInfoScript::Resources().GetWrestlerFromGroupId(before->Form->GroupID());
    const bool isAwakening = !before->CanEvolve();
    if (success && isAwakening) GameAchievementDataDataManager::Instance().SetAchievement(AchievementConditionType::AwakenWrestler, 1);
    if (success && evolved) {
        m_report.SendProgression(*evolved, isAwakening ? UpgradeReport::Kind::ENHANCE : UpgradeReport::Kind::EVO);
        UpgradeReport::SendToTrainees(evolved);
    }
    UpgradeRules::HideBanner(Bind(this, [=](RosterTokenEvoController& self) {
        if (!success || !evolved) return;
        self.Back();
        UpgradeRules::Celebrate(before, evolved, isAwakening ? EvoSequenceMode::Enhance : EvoSequenceMode::Evo);
    }));
}

void RosterTokenEvoController::CelebrateFusion(const ScreenInfo& info)
{
    const Ptr<WrestlerData> row = WrestlerDataManager::Instance().GetData(info.TryGet<std::string>("SS_Org"));
    if (!row) return;
    const auto before = New<WrestlerItem>(row, 0);
    before->Xp = info.KeyExists("CurrentXp") ? info.TryGet<int64_t>("CurrentXp") : 1;
    UpgradeRules::Celebrate(before, mTargetSS, EvoSequenceMode::Fuse);
    Back();
}
