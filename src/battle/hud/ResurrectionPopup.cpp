#include "battle/hud/ResurrectionPopup.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/board/LootGemCounter_R50.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/BattleRequests.h"
#include "battle/session/LKGame_R50.h"
#include "campaign/QuestData.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Numbers.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "net/ICMPMessageType.h"
#include "net/ICMultiplayer.h"
#include "net/RequestBuilder.h"
#include "store/screen/StorePackOfferPopup.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

static constexpr float kLeastShare = 0.2f, kMostShare = 2; // of the quest's experience

DESCRIBE(ResurrectionPopup)
{
    TEMPLATE("Prefabs/battle_resurrection_popup");
    FIELDS(showTween, xpLabel, costLabel, currencyImgXP)
    FIELD(lootImages).Size(3);
    BUTTONS(YesClicked, NoClicked, CloseClicked)
}

static Ptr<PlayerState> Fallen() { return LKGame_R50::InRing(PlayerType::User); }

// ---- What it costs, and what there is to lose

int ResurrectionPopup::GetCost()
{
    const Ref<LKGame_R50> battle = LKGame_R50::Instance();
    const int used = battle && !battle->Teams.empty() ? battle->Teams[0].resurrectCount : 0;
    if (BattleConnectionManager_R50::IsBossBattleMode()) return MiscParams::Instance().GetBossBattleResurrectCost(used);
    const Ptr<PlayerState> fallen = Fallen();
    return MiscParams::Instance().GetResurrectionCost(fallen && fallen->Wrestler ? fallen->Wrestler->Form->Rarity() : 0, used);
}

// The stronger the opponents, the more.
int ResurrectionPopup::GetXP()
{
    const Ptr<QuestData> quest = PlayerInfoScript::State().CurrentActiveQuest;
    if (!quest) return 0;
    const float ratio = float(MiscParams::Instance().XPRatio);
    const float own = float(PlayerInfoScript::Resources().GetTotalTalentOfWrestlersOnTeam(true));
    const float other = float(PlayerInfoScript::Resources().GetTotalTalentOfWrestlersOnTeam(false));
    const float share = (other - ratio) / (own == ratio ? 1 : own - ratio);
    return ToInt(std::clamp(share, kLeastShare, kMostShare) * float(quest->XPReward()));
}

Routine ResurrectionPopup::PushRoutine(Ptr<ScreenInfo> info)
{
    shown = true;
    storePackOfferPopupShown = false;
    SetupPopup();
    return UIScreen::PushRoutine(info);
}

void ResurrectionPopup::SetupPopup()
{
    Write(xpLabel, Grouped(GetXP()));
    Write(costLabel, Grouped(GetCost()));
    const int boxes = LootGemCounter::GetEarnedLootCount();
    for (int i = 0; i < lootImages.Count(); ++i) Switch(lootImages[size_t(i)], i < boxes);
    if (currencyImgXP) ZQXResourceManager::LoadOnDemandLooseTextureToImage("UI/Currency/UI_PlayerRank_XP", currencyImgXP);
    PlayTween(showTween);
}

void ResurrectionPopup::CloseScreen()
{
    shown = false;
    UIScreen::CloseScreen();
}

// ---- The answer

void ResurrectionPopup::ResurrectServerErrorConfirm()
{
    if (LKGame_R50::Instance()) LKGame_R50::Instance()->DontResurrect(OutcomeTrigger::none, false);
}

static bool IsMatchOver() { return LKGame_R50::Instance() && LKGame_R50::Instance()->isMatchOver; }

void ResurrectionPopup::YesClicked()
{
    if (!shown || storePackOfferPopupShown) return; // closing, it can still be pressed
    if (Resurrect()) return;
    storePackOfferPopupShown = true;
    StorePackOfferPopup::ShowCashPackOffer(GetCost() - PlayerInfoScript::Resources().HardCurrency(),
        Bind(this, &ResurrectionPopup::CurrencyPurchaseDoneCallback),
        Bind(this, [](ResurrectionPopup& self) { self.storePackOfferPopupShown = false; }));
}

void ResurrectionPopup::NoClicked()
{
    if (!shown || storePackOfferPopupShown) return;
    CloseScreen();
    if (!IsMatchOver()) ResurrectServerErrorConfirm();
}

void ResurrectionPopup::CloseClicked()
{
    if (!shown || storePackOfferPopupShown) return;
    CloseScreen();
    ResurrectServerErrorConfirm();
}

static void TellFailure(const char* title, const char* words, const Callback<>& then)
{
    const Ref<SimplePopupController> popup = SimplePopupController::Instance();
    if (!popup) return then();
    popup->ShowMessage(ZQXLocalization::Get(title), ZQXLocalization::Get(words), then, SimplePopupController::PopupPriority::ServerError);
}

// The popup is gone when the reply comes.
bool ResurrectionPopup::AskServer(const Callback<>& afterFailure)
{
    const Ptr<PlayerState> fallen = Fallen();
    if (!fallen || !fallen->Wrestler || !fallen->Wrestler->Form || PlayerInfoScript::Resources().HardCurrency() < GetCost()) return false;
    const GameStateData& state = PlayerInfoScript::State();
    std::optional<std::string> stage;
    if (state.CurrentActiveQuest && !state.IsPVP && !state.IsInvasion) stage = state.CurrentActiveQuest->ID;
    const std::string id(fallen->Wrestler->Form->ID);
    const UnsentRequest request =
        BattleConnectionManager_R50::IsBossBattleMode()
            ? Multiplayer::ResurrectBossBattle(id, state.battle_id, stage, Multiplayer::CheckPurse)
            : Multiplayer::Resurrect(id, LKGame_R50::Instance()->Teams[0].resurrectCount, state.battle_id, stage, Multiplayer::CheckPurse);
    request->IfLost([afterFailure](bool) { TellFailure("!!ERROR", "!!SERVER_RESPONSE_REQUEST_TIMEOUT", afterFailure); });
    Multiplayer::ExecuteWithBlocking(
        ICMPMessageType::RESURRECT, request, [afterFailure](ICMPMessageType type) { return ResurrectCallback(type, afterFailure); });
    return true;
}

bool ResurrectionPopup::ResurrectCallback(ICMPMessageType type, const Callback<>& afterFailure)
{
    if (ICMultiplayer::CodeOf(type) < 0) TellFailure("!!RESCUE_REFUSED", "!!RESCUE_REFUSED_WORDS", afterFailure);
    else if (LKGame_R50::Instance()) LKGame_R50::Instance()->Resurrect();
    return true;
}

bool ResurrectionPopup::Resurrect()
{
    // Time may have run out while the player bought cash for it.
    if (!IsMatchOver() && !AskServer(&ResurrectionPopup::ResurrectServerErrorConfirm)) return false;
    CloseScreen();
    return true;
}
