#include "battle/preparation/BattleEntry.h"

#include "app/assets/ABManager.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SceneFlowManager.h"
#include "battle/BattleReports.h"
#include "battle/preparation/CaptchaPopupController.h"
#include "battle/preparation/LineUp.h"
#include "battle/preparation/PVEPrepScreenController.h"
#include "battle/results/StartedMatch.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/BattleMessages.h"
#include "campaign/ChapterData.h"
#include "campaign/ChapterProgress_R46.h"
#include "campaign/PVECircuitSelectController.h"
#include "campaign/PVEUtils_R46.h"
#include "campaign/QuestData.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Numbers.h"
#include "factions/boss/lobby/FBLobbyManager_R53.h"
#include "factions/boss/lobby/FBLobbyUI_R53.h"
#include "net/ICMultiplayer.h"
#include "net/RequestBuilder.h"
#include "pvp/MatchStartErrors.h"
#include "superstars/mentors/PrematchMentors.h"
#include "superstars/model/SuperstarRequests.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/Tell.h"

DESCRIBE(BattleEntry) {}

using BattleType = BattleConnectionManager_R50::BattleType;

// ---- Who is injured. A pack for each is enough, and nobody has to buy any: somebody else can fight.

void BattleEntry::AskToHeal(const LineUp::Team& team, int packs)
{
    const bool isLocked = team.Any([](const Ptr<WrestlerItem>& one) { return one->InFightCard || LineUp::IsHeldByFeud(*one); });
    if (isLocked || PlayerInfoScript::Resources().HealthPack() < packs)
        return Tell("!!PRE_MATCH_WRESTLER_INJURED", "!!PRE_MATCH_WRESTLER_INJURED_DESC");
    SimplePopupController::Instance()->ShowPurchasePrompt(ZQXLocalization::Get("!!R26_MODAL_HEAL"),
        ZQXLocalization::Fill("!!R26_MODAL_HEAL_DESC", packs), IfStillHere(&BattleEntry::HealAndStart));
}

void BattleEntry::HealAndStart()
{
    const Ptr<WrestlerItem> injured = LineUp::Player().Find([](const Ptr<WrestlerItem>& one) { return one->IsInjured(); });
    if (!injured) return StartPrepared();
    const auto healed = [injured, next = IfStillHere(&BattleEntry::HealAndStart)](bool success, const Value&) {
        if (success && !injured->IsInjured()) next();
    };
    const Ptr<TFServerOp> request = Multiplayer::HealWrestler(std::string(injured->Form->ID), healed);
    Multiplayer::ExecuteWithBlocking(request);
}

// ---- Starting

void BattleEntry::StartPrepared()
{
    if (m_ring) return;
    if (const Ref<FBLobbyManager_R53>& lobby = FBLobbyManager_R53::Instance(); lobby && lobby->IsPlayerJoinedRoom())
        return FBLobbyUI_R53::ShowWarningBattleLock();
    const GameStateData& state = PlayerInfoScript::State();
    const LineUp::Team player = LineUp::Player(), foes = LineUp::Opponents();
    if (player.Count() < LineUp::PlayerSlots() || foes.empty()) return;
    if (state.CurrentActiveQuest && !state.CurrentActiveQuest->CanFightThisMatch(player)) return;
    const Ptr<ChapterData> tour = state.IsFactionFeud || !state.CurrentActiveQuest ? nullptr : state.CurrentActiveQuest->Chapter();
    const bool isTicketed = tour && tour->IsTicketedEventR46();
    const Ptr<Chapter_R46> round =
        isTicketed ? PVEUtils_R46::GetChapterById(std::string(tour->ID), PlayerInfoScript::Player().GameDifficulty) : nullptr;
    if (round && PVECircuitSelectController::TellIfOver(*round)) return;
    if (tour && tour->LimitedTimeChapter() && !isTicketed && PVECircuitSelectController::TellIfOver(tour)) return;
    const size_t injured = size_t(std::ranges::count_if(player, [](const Ptr<WrestlerItem>& one) { return one->IsInjured(); }));
    if (injured > 0) return AskToHeal(player, int(injured));

    auto at = [](const LineUp::Team& team, size_t place) { return place < team.size() ? team[place] : nullptr; };
    const bool isAsking = PVEPrepScreenController::CheckForWarningMessage(
        at(player, 0), at(player, 1), at(foes, 0), at(foes, 1), IfStillHere(&BattleEntry::PassMentors));
    if (!isAsking) PassMentors();
}

Callback<> BattleEntry::IfStillHere(void (BattleEntry::*next)())
{
    return Bind(this, [next](BattleEntry& self) {
        if (Ref(&self) && self.GetObject().IsActive()) (self.*next)();
    });
}

void BattleEntry::PassMentors()
{
    const Ref<PrematchMentors> mentors = GetComponentBelow<PrematchMentors>();
    if (mentors) mentors->AskIfMissing(IfStillHere(&BattleEntry::PassCaptcha));
    else PassCaptcha();
}

void BattleEntry::PassCaptcha()
{
    if (!PVEPrepScreenController::CheckToShowCaptcha(IfStillHere(&BattleEntry::HandOver))) HandOver();
}

static void NoteQuestBegun(const Ptr<QuestData>& quest)
{
    LKPVEProgressionData& progress = PlayerInfoScript::Progress();
    const int difficulty = PlayerInfoScript::Player().GameDifficulty;
    const Ptr<ChapterData> chapter = quest->Chapter();
    progress.LastActiveQuest = quest->ID;
    if (chapter && chapter->QuestLine() == QuestLineEnum::Main && !chapter->isChallengeChapter()) progress.LastActiveQuestMain = quest->ID;
    progress.AddQuestToCompList(difficulty, quest, 0);
    progress.RemoveQuestFromNewList(difficulty, quest, LKPVEProgressionData::NEW_LABEL_KEY);
    if (chapter) progress.RemoveLeagueFromNewList(difficulty, chapter, LKPVEProgressionData::NEW_LABEL_KEY);
}

// Its books want more than the line-up.
static void DescribeTicketedMatch(const QuestData& quest)
{
    const int difficulty = PlayerInfoScript::Player().GameDifficulty;
    List<std::string> superstars, consumables;
    for (const Ptr<WrestlerItem>& wrestler : LineUp::Player()) superstars.Add(std::string(wrestler->Form->ID));
    for (const std::string& id : PlayerInfoScript::Player().SelectedConsumableIDs)
        if (!id.empty()) consumables.Add(id);
    const std::string chapter(quest.Chapter()->ID);
    const Ptr<ChapterProgress_R46> progress = PVEUtils_R46::GetChapterProgressById(chapter, difficulty);
    BattleConnectionManager_R50::Instance()->SetStipulationBattleData(
        superstars, difficulty, chapter, std::string(quest.ID), consumables, progress ? Value(progress->RewardBoostProperties()) : Value());
}

static void ReportStart()
{
    int talent = 0;
    for (const Ptr<WrestlerItem>& foe : LineUp::Opponents()) talent += foe->Talent();
    LKAnalyticsManager::SetParametersForBattleDataTrack(talent);
    LKAnalyticsManager::SetFlagParametersForBattleDataTrack(LineUp::OpponentFlags(), /*isPlayer=*/false);
}

void BattleEntry::HandOver()
{
    GameStateData& state = PlayerInfoScript::State();
    const Ptr<QuestData> quest = state.IsFactionFeud ? nullptr : state.CurrentActiveQuest;
    const bool isTicketed = quest && quest->Chapter() && quest->Chapter()->IsTicketedEventR46();
    if (quest) NoteQuestBegun(quest);
    CaptchaPopupController::CountBattle(quest);
    if (isTicketed) DescribeTicketedMatch(*quest);
    SceneFlowManager::SetReturnLocation(SceneFlowManager::ReturnLocation::Map);
    ReportStart();
    Connect(state.IsFactionFeud ? BattleType::Factionfued : isTicketed ? BattleType::Stipulation : BattleType::Pve);
}

void BattleEntry::Connect(BattleType type)
{
    GameStateData& state = PlayerInfoScript::State();
    state.isPopulatedEndMatchData = state.isPopulatedEndMatchDataR46 = false;
    if (ABManager::HasInstance()) ABManager::Instance()->PreloadAssetBundles();
    PVEPrepScreenController::ClearStage();
    m_ring = std::make_unique<ICWaitIndicator::Hold>();
    SendEventMessage(ServerActions::Connect, type);
}

// ---- What the battle session says

void BattleEntry::OnEnabled()
{
    AddListener<ServerActions>({{ServerActions::Connected, Bind(this, &BattleEntry::OnConnected)},
        {ServerActions::ReceiveBattleData, Bind(this, &BattleEntry::OnReceiveBattleData)},
        {ServerActions::Error, Bind(this, &BattleEntry::OnError)}, {ServerActions::Close, Bind(this, &BattleEntry::OnClosed)},
        {ServerActions::Disconnected, Bind(this, &BattleEntry::OnDisconnected)}});
}

void BattleEntry::OnDisabled()
{
    RemoveAllListener();
    m_ring.reset();
}

void BattleEntry::OnConnected(const BusMessage& message)
{
    if (!message.data.Get<bool>(true)) return;
    const Ptr<ChapterData>& chapter = PlayerInfoScript::State().CurrentActiveQuestChapter;
    if (chapter && chapter->IsTicketedEventR46()) LKAnalyticsManager::InitDataTrackForTicketedBattle();
    StartRoutine(EnterRing());
}

Routine BattleEntry::EnterRing()
{
    co_await Seconds(0.1);
    SceneFlowManager::LoadBattleScene();
    m_ring.reset();
}

// The reply to the request for a battle. Its messages never reach the hub.
void BattleEntry::OnReceiveBattleData(const BusMessage& message)
{
    const Value* reply = message.data.Try<Value>();
    const Value* messages = reply ? reply->Find("data") : nullptr;
    if (!messages || !messages->IsList()) return;
    for (const Value& one : messages->List())
        if (one.IsList() && one.size() > 0 && one[0].To<int>() == int(ICMPMessageType::START_MATCH_R46))
            ICMultiplayer::Instance()->UpdateMessagesHandler(one);
    ReadStartOfMatch(*messages);
}

void BattleEntry::OnError(const BusMessage& message)
{
    if (BattleConnectionManager_R50::IsBossBattleMode()) return;
    LKAnalyticsManager::TrackBattleConnectSocketErrorEvent(
        message.data.Get<std::string>(""), BattleConnectionManager_R50::Instance()->battleStagingServerAddress);
    int code = 0;
    if (TryParseNumber(message.data.Get<std::string>(""), code) && code < 0) Refuse(code);
    else Fail();
}

// The server has answered: to try again would change nothing.
void BattleEntry::Refuse(int code)
{
    m_ring.reset();
    ProcessPVPMatchStartError(code);
    onFailed();
}

void BattleEntry::Fail()
{
    m_ring.reset();
    Tell("!!ERROR", "!!SERVER_RESPONSE_REQUEST_TIMEOUT");
    onFailed();
}
