#include "superstars/hub/RosterTokenEvoController.h"

#include "app/profile/inventory/InventoryModalsScript.h"
#include "app/profile/inventory/InventoryTileScript.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/audio/AudioClip.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Text.h"
#include "events/missions/GameAchievementData.h"
#include "net/RequestBuilder.h"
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
#include "superstars/stage/FrontEndWrestlerController.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(RosterTokenEvoController)
{
    TEMPLATE("Prefabs/frontEnd_roster_management_evo");
    FIELDS(TokenTemplate, TokenGrid, mTextEvo, MaxLevelAfterEvo, EvoCost, mButtonText, RarityStarTemplate, RarityStarParent,
        MoveTileTemplate, mMoveTileRoot, mTokenInfoObject, continueButton)
    OPTIONAL_FIELDS(LevelUpEffect, EvoSound, LevelUpSound, StarSound)
    BUTTONS(OnClickEvo, OnClickBack, ShowNotMaxYetPopup)
    HOLDS(m_lock)
}

bool RosterTokenEvoController::IsEvoRequiredTokenMeet(std::string_view wrestlerID, bool includeShards)
{
    const Ptr<WrestlerData> row = WrestlerDataManager::Instance().GetData(wrestlerID);
    EvoTableDataManager& table = EvoTableDataManager::Instance();
    if (!row || !table.GetEvoRequiredTokenInfo(row->EvoParameter()).IsOwned()) return false;
    const Ptr<EvoTableData> step = includeShards ? table.GetData(row->EvoParameter()) : nullptr;
    return !step || step->ShardAmount <= 0 || (row->SSGroup() && ShardDataManager::GetShardAmount(*row->SSGroup()) >= step->ShardAmount);
}

// ---- Opening

// A superstar as he was before a fusion, or after it.
static Ptr<WrestlerItem> MakeSuperstar(const std::string& id)
{
    const Ptr<WrestlerData> row = WrestlerDataManager::Instance().GetData(id);
    return row ? New<WrestlerItem>(row, 0) : nullptr;
}

Routine RosterTokenEvoController::PushRoutine(Ptr<ScreenInfo> info)
{
    const ScreenInfo given = info ? *info : ScreenInfo();
    const bool isFusion = Parse(given.TryGet<std::string>("Mode"), MenuMode::Evo) == MenuMode::Fuse;
    for (const Ref<SceneObject>& part : mTokenInfoObject) Switch(part, !isFusion);
    Switch(continueButton, false);
    Empty(RarityStarParent);
    for (const Ref<SceneObject>& column : mMoveTileRoot) Empty(column);
    const Ptr<WrestlerItem> before = isFusion ? MakeSuperstar(given.TryGet<std::string>("SS_Org")) : nullptr;
    const Ptr<WrestlerItem> fused = isFusion ? MakeSuperstar(given.TryGet<std::string>("SS_Fused")) : nullptr;
    if (before && fused) {
        before->Xp = given.KeyExists("CurrentXp") ? given.TryGet<int64_t>("CurrentXp") : 1;
        fused->Xp = fused->Form->XpTable()->GetXpToReachLevel(before->Level());
        mTargetSS = fused;
        Write(mTextEvo, ZQXLocalization::Get("!!FUSE"));
    } else {
        mTargetSS = PlayerInfoScript::Resources().GetWrestler(given.TryGet<std::string>("SS_Org"));
        if (!mTargetSS) mTargetSS = PlayerInfoScript::Resources().GetCurrentWrestler();
        Populate();
    }
    co_await UIScreen::PushRoutine(info);
    if (before && fused) StartRoutine(FinishFuseAndGoBack(before, fused));
}

Routine RosterTokenEvoController::PopRoutine()
{
    if (const Ref<FrontEndWrestlerController> stage = FrontEndWrestlerController::Instance())
        stage->SwitchWrestlerCam(WrestlerCamMode::FaceSide);
    co_await UIScreen::PopRoutine();
}

void RosterTokenEvoController::OnFocus()
{
    if (const Ptr<WrestlerItem> owned = PlayerInfoScript::Resources().GetWrestlerFromGroupId(mTargetSS->Form->GroupID())) mTargetSS = owned;
    if (!continueButton->IsActiveItself()) Populate();
    UIScreen::OnFocus();
}

void RosterTokenEvoController::OnDisabled() { m_lock = nullptr; }

int64_t RosterTokenEvoController::Cost() const
{
    return EvoParams::Instance().EvoCostInSoftCurrency(mTargetSS->Form->Rarity() - 1, mTargetSS->Form->Tier());
}

void RosterTokenEvoController::Populate()
{
    Empty(TokenGrid);
    TokenTiles.clear();
    const EvoRequiredTokenInfo required = EvoTableDataManager::Instance().GetEvoRequiredTokenInfo(mTargetSS->Form->EvoParameter());
    const Map<std::string, int> amounts = required.GetRequiredTokenAmounts();
    for (const Ptr<TokenData>& token : required.GetCombinedSortedTokens()) {
        const Ref<InventoryTileScript> tile = Instantiate(TokenTemplate, TokenGrid)->GetComponent<InventoryTileScript>();
        tile->PopulateEvoTokens(token, amounts.Get(token->ID), Bind(this, &RosterTokenEvoController::OnClickTokenTile));
        TokenTiles.Add(tile);
    }
    Write(mTextEvo, mTargetSS->Form->Name());
    ShowLevel(*mTargetSS);
    Write(EvoCost, ZQXLocalization::GetFormattedNumber(Cost()));
    Write(mButtonText, ZQXLocalization::Get(mTargetSS->CanEvolve() ? "!!BUTTON_EVO" : "!!BUTTON_AWAKENING"));
}

// One that the player lacks leads to more of it.
void RosterTokenEvoController::OnClickTokenTile(Ref<InventoryTileScript> tile)
{
    const Ptr<TokenData> token = std::get<Ptr<TokenData>>(tile->data);
    const int owned = PlayerInfoScript::Resources().GetTokenCount(token);
    const EvoRequiredTokenInfo required = EvoTableDataManager::Instance().GetEvoRequiredTokenInfo(mTargetSS->Form->EvoParameter());
    if (owned < required.GetRequiredTokenAmounts().Get(token->ID)) TokenOffer::Show(*mTargetSS);
    else InventoryModalsScript::ShowToken(token, owned, {.noButtons = true});
}

void RosterTokenEvoController::ShowNotMaxYetPopup()
{
    SimplePopupController::Instance()->ShowMessage(ZQXLocalization::Get("!!NOT_MAX_TITLE"),
        mTargetSS->Form->Name() + " " + ZQXLocalization::Get("!!NOT_MAX_DESCRIPTION"), /*playErrorSound=*/true);
}

// ---- Evolving

void RosterTokenEvoController::OnClickEvo()
{
    if (!IsEvoRequiredTokenMeet(mTargetSS->Form->ID, false)) return TokenOffer::Show(*mTargetSS);
    const Ref<SimplePopupController> popups = SimplePopupController::Instance();
    if (PlayerInfoScript::Resources().SoftCurrency() < Cost()) return popups->ShowNotEnoughSoftCurrencyLong("", Cost());
    Write(mTextEvo, ZQXLocalization::Get(mTargetSS->CanEvolve() ? "!!EVO" : "!!AWAKENING"));
    const UpgradeRules::Question question = UpgradeRules::AskToEvolve(*mTargetSS, Cost());
    popups->ShowPurchasePrompt(question.title, question.body, Bind(this, &RosterTokenEvoController::EvoWrestler));
}

void RosterTokenEvoController::EvoWrestler()
{
    m_report = UpgradeReport(*mTargetSS);
    const auto answered = [](RosterTokenEvoController& self, bool success, const Value&) { self.EvoCallback(success); };
    Multiplayer::ExecuteWithBlocking(Multiplayer::EvoWrestler(std::string(mTargetSS->Form->ID), Bind(this, answered)));
}

void RosterTokenEvoController::EvoCallback(bool success)
{
    const Ptr<WrestlerItem> before = mTargetSS;
    const Ptr<WrestlerItem> evolved = PlayerInfoScript::Resources().GetWrestlerFromGroupId(before->Form->GroupID());
    if (!success || !evolved) return;
    const bool isAwakening = !before->CanEvolve();
    if (isAwakening) GameAchievementDataDataManager::Instance().SetAchievement(AchievementConditionType::AwakenWrestler, 1);
    StartRoutine(FinishEvoAndGoBack(before, evolved, isAwakening));
}

void RosterTokenEvoController::OnClickBack()
{
    mWaitForClick = false;
    Back();
}
