// What the rows of the table of lessons ask for.
#include "app/home/BottomMenuController.h"
#include "app/home/ScreenQueries.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/hud/AbilityFillTileScript.h"
#include "battle/hud/AbilityPopupController.h"
#include "battle/preparation/PVEPrepScreenController.h"
#include "battle/rules/AbilityState.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/GameState.h"
#include "battle/session/LKGame_R50.h"
#include "data/Cells.h"
#include "engine/core/Log.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/AbilityData.h"
#include "tutorial/lessons/LessonTargets.h"
#include "tutorial/lessons/LessonWords.h"
#include "tutorial/TutorialDataManager.h"

using Text_ = const std::string&;

static std::string FirstOf(Text_ text)
{
    const List<std::string> parts = Split(text, ',');
    return parts.empty() ? "" : std::string(Trim(parts[0]));
}

static bool IsMove(const AbilityState& move, std::string_view id) { return move.Item && move.Item->Form && move.Item->Form->ID == id; }

static Ptr<PlayerState> InRing(Text_ text)
{
    int side = 0;
    TryParseNumber(FirstOf(text), side);
    const Ref<LKGame_R50> battle = LKGame_R50::Instance();
    return battle ? battle->GetPlayerInRing(side) : nullptr;
}

// "0,ABL_1": the player's own move. None without a battle.
static Ptr<AbilityState> FindMove(Text_ text)
{
    const Ptr<PlayerState> player = InRing(text);
    if (!player) return nullptr;
    const List<std::string> parts = SplitAndTrim(text, ',');
    const std::string id = parts.size() > 1 ? parts[1] : "";
    const Ptr<AbilityState> move = player->AbilitySet.Find([&](const Ptr<AbilityState>& one) { return IsMove(*one, id); });
    if (!move) LogWarning("Side " + parts[0] + " has no move '" + id + "'");
    return move;
}
static bool IsAbilityReady(Text_ text)
{
    const Ptr<AbilityState> move = FindMove(text);
    return move && InRing(text)->CanUseAbility(*move);
}
static bool IsAbilityCharged(Text_ text)
{
    const Ptr<AbilityState> move = FindMove(text);
    return move && move->CostFilled >= move->GetLinkBasedCost();
}
static bool IsOpponentPinned(Text_ side)
{
    const Ptr<PlayerState> player = InRing(side);
    return player && player->pinned;
}

static bool IsAbilitySelected(Text_ text)
{
    const Ref<AbilityPopupController> popup = FindOnStack<AbilityPopupController>();
    const Ptr<AbilityState> chosen = popup && popup->selectedTile ? popup->selectedTile->Ability : nullptr;
    return chosen && IsMove(*chosen, FirstOf(text));
}

static bool IsFinisherSelected(Text_)
{
    const Ptr<PlayerState> player = LKGame_R50::InRing(PlayerType::User);
    const int place = player ? player->GetFinisherAbilityIndex() : -1;
    const Ptr<AbilityItem> move = place >= 0 ? player->AbilitySet[size_t(place)]->Item : nullptr;
    return move && move->Form && IsAbilitySelected(std::string(move->Form->ID));
}

static bool IsReachedTargetLevel(Text_ text)
{
    int level = 0;
    TryParseNumber(FirstOf(text), level);
    const Ptr<WrestlerItem> superstar = PlayerInfoScript::Resources().GetCurrentWrestler();
    return superstar && superstar->Level() >= level;
}

// Asks the menu to move, until it has.
static bool IsBottomMenuReady(Text_ text)
{
    const std::string wanted = FirstOf(text);
    const Ref<BottomMenuController> menu = BottomMenuController::Instance();
    if (!menu || (wanted != "Show" && wanted != "Hide")) return false;
    const BottomMenuStatus status = wanted == "Show" ? BottomMenuStatus::Show : BottomMenuStatus::Hide;
    if (menu->mStatus == status) return true;
    if (!menu->IsBottomMenuAnimationActive(status)) menu->SetMenuStatus(status, nullptr, /*playSound=*/true);
    return false;
}

static const LessonConditions s_conditions{
    {"IsStackMenuReady", [](Text_ text) { return text == "frontEnd_event" && FindOnStack<PVEPrepScreenController>(); }},
    {"IsUIScreenExist",
        [](Text_ text) {
            const std::string top = TopScreenName();
            return top.empty() || top == text;
        }},
    {"IsTargetObjectExist",
        [](Text_ text) {
            const Ptr<TutorialState> state = TutorialDataManager::Instance().GetData(text);
            return state && LessonTargets::Exists(*state);
        }},
    {"IsAbilityReady", IsAbilityReady},
    {"IsAbilityCharged", IsAbilityCharged},
    {"IsAbilitySelected", IsAbilitySelected},
    {"IsFinisherSelected", IsFinisherSelected},
    {"IsPlayerNameSet", [](Text_) { return !PlayerInfoScript::Player().MultiplayerPlayerName.empty(); }},
    {"IsReachedTargetLevel", IsReachedTargetLevel},
    {"IsBottomMenuReady", IsBottomMenuReady},
    {"IsMenuReady", [](Text_ text) { return BottomMenuController::HasInstance() && BottomMenuController::Instance()->IsMenuReady(text); }},
    {"IsOpponentPinned", IsOpponentPinned},
    {"IsFrontEndMenuActive", [](Text_ screen) { return TopScreenName() != screen; }},
    // Whether it still moves, whatever the name says.
    {"IsBottomMenuAnimationFinished",
        [](Text_) {
            return BottomMenuController::HasInstance() && BottomMenuController::Instance()->IsAnimationActiveForCurrentFocusedMenu();
        }},
    {"IsTagging", [](Text_) { return LKGame_R50::Instance() && LKGame_R50::Instance()->mGameState != GameState::P1Turn; }},
    {"ScreenFadeWait", [](Text_) { return true; }},
};
