#include "battle/session/BattleUIManager_R50.h"

#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/BattleReports.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/hud/BossBreakerStateManager.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/BattleSteps.h"
#include "battle/session/BattleUtils.h"
#include "battle/session/LKGame_R50.h"
#include "engine/core/Guard.h"
#include "engine/core/Numbers.h"
#include "engine/core/Random.h"
#include "factions/boss/lobby/FBLobbyManager_R53.h"
#include "factions/boss/lobby/FBRoomData_R53.h"

#include <cmath>

DESCRIBE(BattleUIManager_R50) {}

void BattleUIManager_R50::Init()
{
    if (std::exchange(inited, true)) return;
    const BusHandler onStep = Bind(this, &BattleUIManager_R50::OnStepReceived);
    for (const StepRow& row : AllSteps())
        if (row.step != Steps::StepDone) AddListener<Steps>({{row.step, onStep}});
}

void BattleUIManager_R50::SendStepMessage(Steps step, const std::string& data)
{
    Init();
    const auto shown = New<PlayedStep>();
    shown->SetStep(step);
    shown->data = data;
    SendEventMessage(step, shown);
}

void BattleUIManager_R50::OnStepDone(const Ptr<PlayedStep>& step, float delay) { SendEventMessage(Steps::StepDone, step, delay); }

// A boss stands still when all is over. And whoever gives up wants to see the result, not the turns that were still to be shown.
static bool IsLeftOut(int step)
{
    const Ref<LKGame_R50> game = LKGame_R50::HasInstance() ? LKGame_R50::Instance() : nullptr;
    if (!game || !game->isMatchOver) return false;
    return BattleConnectionManager_R50::IsBossBattleMode() ||
           (game->outcomeTrigger == OutcomeTrigger::quit && step != int(Steps::OnVictory));
}

// Intents may have the number of a step; their data is a text.
void BattleUIManager_R50::OnStepReceived(const BusMessage& message)
{
    const Ptr<PlayedStep>* const step = message.data.Try<Ptr<PlayedStep>>();
    if (!step || !*step) return;
    if (IsLeftOut((*step)->step)) OnStepDone(*step);
    else Present(*step);
}

static bool IsClosed(StepGate gate)
{
    if (gate == StepGate::Skip) {
        const Ref<BattleConnectionManager_R50>& session = BattleConnectionManager_R50::Instance();
        return session && session->shouldSkipAnim;
    }
    return gate == StepGate::Over && LKGame_R50::HasInstance() && LKGame_R50::Instance()->isMatchOver;
}

// A step of the server that only takes its time.
static float SecondsOfDelay(const std::string& data)
{
    const Ref<BattleConnectionManager_R50>& session = BattleConnectionManager_R50::Instance();
    if (session && session->shouldSkipAnim) return 0;
    float seconds = 0;
    if (!TryParseNumber(data, seconds)) return 0.05f;
    return std::isfinite(seconds) ? std::max(seconds, 0.0f) : 0;
}

static float DelayWithoutPicture(const StepRow& row, const PlayedStep& step)
{
    if (row.step == Steps::Delay) return SecondsOfDelay(step.data);
    return row.end == StepEnd::AfterSecond ? 1 : 0;
}

static float DelayAfterPicture(const StepRow& row)
{
    const Ref<BattleConnectionManager_R50>& session = BattleConnectionManager_R50::Instance();
    const bool isHurried = row.step == Steps::PlaySSMoveAnimation && session && session->shouldSkipAnim && session->IsBossBattleMode();
    return isHurried ? 0 : row.delay;
}

void BattleUIManager_R50::Present(const Ptr<PlayedStep>& step)
{
    const StepRow* const row = FindStep(step->step);
    if (!row || IsClosed(row->gate)) return OnStepDone(step);
    const StepPresenter* const presenter = StepPresenters::Find(row->step);
    if (!presenter) return OnStepDone(step, DelayWithoutPicture(*row, *step));
    if (row->end == StepEnd::AfterSecond) OnStepDone(step, 1); // for a presenter that calls back later

    Completion<> done;
    if (row->end != StepEnd::AtOnce)
        done = Callback<>(Bind(this, [step, row](BattleUIManager_R50& self) { self.OnStepDone(step, DelayAfterPicture(*row)); }));
    auto result = StepPresenter::Result::NotShown;
    try {
        if (std::exchange(fakeNRE, false)) throw std::runtime_error("A developer wants to see a presenter fail");
        result = presenter->Show({step->data, done});
    } catch (const std::exception& error) {
        OnPresenterFailed(*step, error.what());
    }
    if (row->end == StepEnd::AtOnce) OnStepDone(step);
    else if (result != StepPresenter::Result::CallsBack) done();
}

// The picture may now differ from the server's battle, so the whole state is asked for when the frame has been played.
void BattleUIManager_R50::OnPresenterFailed(const PlayedStep& step, const std::string& error)
{
    ReportException("step " + NameOf(Steps(step.step)) + " '" + step.data + "'");
    const Ref<BattleConnectionManager_R50>& session = BattleConnectionManager_R50::Instance();
    if (session) session->hasExceptionLastPrcessActions = true;
    LKAnalyticsManager::TrackBattleClientExceptionEvent(
        BattleConnectionManager_R50::IsBossBattleMode() ? "boss" : "normal", PlayerInfoScript::State().battle_id, error);
}

// ---- Boss battles

DESCRIBE(BossModePlayerInfo)
{
    FIELDS(PlayerID, BossBattleState, SSID, CurrentHP, MaxHP, AbilitySet, BossBreaker, equippedSkinVisualID, teammateDmgVFXIndex)
}

// Skins travel through the lobby alone.
static std::string SkinInRoom(const BossModePlayerInfo& player)
{
    const Ref<FBLobbyManager_R53>& lobby = FBLobbyManager_R53::Instance();
    const Ptr<FBRoomData_R53> room = lobby ? lobby->GetStartedRoomData() : nullptr;
    if (room)
        for (const auto& [id, slot] : room->slotsData)
            if (slot && slot->ID == player.PlayerID && slot->ssID == player.SSID) return slot->equippedSkinVisualID;
    return player.equippedSkinVisualID;
}

// Each value is a record again written as text.
const List<Ptr<BossModePlayerInfo>>& BattleUIManager_R50::ParseListBossTeammatesData(const std::string& data)
{
    listPlayersInfo.clear();
    const Value players = Json::Parse(data);
    if (!players) return listPlayersInfo;
    const Ref<BattleHudControllerUI_R50>& display = BattleHudControllerUI_R50::Instance();
    List<int> freeEffects;
    for (int effect = 0; display && effect < display->teammateDealDamageVfx.Count(); ++effect) freeEffects.Add(effect);

    for (const auto& [id, text] : players.Map()) {
        const Ptr<BossModePlayerInfo> player = BattleUtils::ParseJsonAsObject<BossModePlayerInfo>(text.To<std::string>());
        if (!freeEffects.empty()) {
            const size_t chosen = size_t(Random::Below(freeEffects.Count()));
            player->teammateDmgVFXIndex = freeEffects[chosen];
            freeEffects.RemoveAt(chosen);
        }
        player->equippedSkinVisualID = SkinInRoom(*player);
        if (display) display->InitBossBreakerStateUI(player->PlayerID);
        listPlayersInfo.Add(player);
    }
    if (display) display->bossBreakerStateManager->InitDone();
    return listPlayersInfo;
}
