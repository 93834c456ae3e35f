/*
 * Runs the battle log screen of the current tourney, which switches between defences and attacks.
 * The defences arrive with the screen's info, while the attacks are requested when first looked at
 * and then kept in m_attacks. m_isDefence decides which list Populate shows, and ChangeList hides
 * the old list before the other is filled in. For a revenge, AskForRevenge remembers the entry,
 * and the reply passes it on with the opponent to the game state and the next screen.
 */
#include "pvp/PVPBattleLogController.h"

#include "app/home/MenuType.h"
#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/preparation/PVEPrepScreenWrestlerSlot.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "net/Granted.h"
#include "net/LarkspurErrorCode.h"
#include "net/Multiplayer.h"
#include "pvp/LKBattleLog.h"
#include "pvp/LKOpponentData.h"
#include "pvp/PVPBattleLogTileScript.h"
#include "pvp/PVPHubController.h"
#include "pvp/VersusEvents.h"
#include "pvp/VersusRequests.h"
#include "pvp/VersusTourneyItemData.h"
#include "ui/lists/RankingList.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/Tell.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

static std::string GetTitle() { return ZQXLocalization::Get("!!VERSUS_LOG"); }

static const ScreenFacts s_facts("frontEnd_versus_battle_log_r36", {.menus = {MenuType::PVPBattleLog}, .title = &GetTitle});

DESCRIBE(PVPBattleLogController)
{
    TEMPLATE("Prefabs/frontEnd_versus_battle_log_r36");
    FIELDS(battles)
    OPTIONAL_FIELDS(HideList, ShowList)
    OPERATIONS(OnClickDefensive, OnClickOffensive)
}

static const Ptr<VersusTourneyItemData>& Tourney() { return PVPHubController::Instance()->CurrentTournament; }

Routine PVPBattleLogController::PushRoutine(Ptr<ScreenInfo> info)
{
    // Populate picks its list by these two fields, so they are set before it runs.
    m_defences = info->TryGet<Ptr<LKBattleLog>>("defensiveBattleLog");
    m_isDefence = true;
    Populate();
    return UIScreen::PushRoutine(std::move(info));
}

void PVPBattleLogController::OnEnabled()
{
    using namespace ICMultiplayerEvent;
    // The requests in this class do not wait for a result; their answers come back through these
    // four events.
    Follow(this, onVersusGetBattleLogsSuccess, &PVPBattleLogController::OnLog);
    Follow(this, onVersusGetBattleLogsFailure, &PVPBattleLogController::OnNoLog);
    Follow(this, onVersusGetRevengeSuccess, &PVPBattleLogController::OnRevenge);
    Follow(this, onVersusGetRevengeFailure, &PVPBattleLogController::OnNoRevenge);
}

void PVPBattleLogController::Populate()
{
    const Ptr<LKBattleLog>& log = m_isDefence ? m_defences : m_attacks;
    // A log that is not there is shown as an empty list.
    battles->ShowPlaces(log ? log->Entries : List<Ptr<LKBattleLogEntry>>(),
        m_isDefence ? &PVPBattleLogTileScript::ShowDefence : &PVPBattleLogTileScript::ShowAttack);
}

void PVPBattleLogController::ChangeList()
{
    // Populate waits for the callback, so the rows do not change while still in view. It reads
    // m_isDefence only then, so the latest click counts.
    PlayTween(HideList, Bind(this, [](PVPBattleLogController& self) {
        self.Populate();
        PlayTween(self.ShowList);
    }));
}

void PVPBattleLogController::OnClickDefensive()
{
    // The exchange gives the earlier value, so a click on the list already shown does nothing.
    if (!std::exchange(m_isDefence, true)) ChangeList();
}

void PVPBattleLogController::OnClickOffensive()
{
    // The flag changes before the answer is there, which is how OnLog knows whether the attacks
    // are still wanted.
    if (!std::exchange(m_isDefence, false) && m_attacks) return; // a lost answer can be asked for again
    if (m_attacks) ChangeList();
    else if (Tourney()) Multiplayer::ExecuteWithBlocking(Multiplayer::VersusGetBattleLogs(Tourney()->ID, "Offensive"));
}

void PVPBattleLogController::OnLog(const Ptr<LKBattleLog>& log)
{
    m_attacks = log;
    // If the player has gone back to the defences meanwhile, the log is only stored, and the next
    // click shows it without a request.
    if (!m_isDefence) ChangeList();
}

void PVPBattleLogController::OnNoLog(int)
{
    // With no attacks stored this shows an empty list behind the message, and a later click sends
    // the request again.
    ChangeList();
    Tell("!!ERR_BATTLE_LOG_TITLE", "!!ERR_BATTLE_LOG_DESC");
}

// ---- Revenge

void PVPBattleLogController::AskForRevenge(const Ptr<LKBattleLogEntry>& entry)
{
    if (!entry || !Tourney()) return;
    // The reply brings only the opponent, so the entry is kept here for OnRevenge.
    m_revenge = entry;
    Multiplayer::ExecuteWithBlocking(Multiplayer::VersusGetRevenge(Tourney()->ID, entry->matchId));
}

void PVPBattleLogController::OnRevenge(const Ptr<LKOpponentData>& opponent)
{
    if (!opponent || !m_revenge) return;
    const Ref<PVPHubController>& hub = PVPHubController::Instance();
    hub->RevengeOpponent = opponent;
    // An opponent chosen earlier is cleared, so the hub holds only the one for the revenge.
    hub->SelectedOpponent = nullptr;
    GameStateData& state = PlayerInfoScript::State();
    state.RevengeEntry = m_revenge;
    state.PVPOpponent = opponent;
    UIManager::Instance()->QueuePush("frontEnd_versus_offensive_r36",
        New<ScreenInfo>(ScreenInfo{{"opponent", opponent}, {"revenge", m_revenge}, {"mode", WrestlerSlotMode::OffensiveSS}}));
}

void PVPBattleLogController::OnNoRevenge(int code)
{
    const auto tell = [](const char* title, const std::string& body) {
        SimplePopupController::Instance()->ShowMessage(ZQXLocalization::Get(title), body);
    };
    // Only these two codes have texts of their own here; TellRefusal handles the rest.
    switch (LarkspurErrorCode(code)) {
    case LarkspurErrorCode::VERSUS_OPPONENT_SHIELDED:
        return tell("!!OPPONENT_SHIELDED_TITLE", ZQXLocalization::Get("!!OPPONENT_SHIELDED_MESSAGE"));
    case LarkspurErrorCode::WRESTLERNOTFOUND: return tell("!!SERVER_ERROR", ZQXLocalization::Get("!!INVASION_POPUP_WRESTLER_NOT_FOUND"));
    default: return TellRefusal(code);
    }
}
