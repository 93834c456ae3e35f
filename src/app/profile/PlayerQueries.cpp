// PlayerInfoScript: what other features ask about the player.
#include "app/profile/PlayerInfoScript.h"

#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "campaign/QuestData.h"
#include "campaign/QuestLoadoutData.h"
#include "core/TFUtils.h"
#include "engine/system/Preferences.h"
#include "factions/boss/BossAbilityData.h"
#include "factions/boss/BossAbilityItem.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/invasion/InvasionMapData_R28.h"
#include "items/CurrencyData.h"
#include "net/ICMultiplayer.h"
#include "net/RequestBuilder.h"
#include "pvp/cards/FightCard.h"
#include "pvp/cards/FightCardManager.h"
#include "pvp/LKTournamentPlayerData.h"
#include "pvp/VersusRequests.h"
#include "pvp/VersusTourneyItemData.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "tutorial/NewbieTorvoQuest_R33.h"
#include "tutorial/TutorialController.h"

// ---- The quest line of new players

static constexpr std::string_view kSelectedQuest = "SelectedTorvoQuestKeyR33", kIntroSeen = "HasPlayedTorvoQuestIntro";

bool PlayerInfoScript::HasTorvoQuest() const { return NewbieModularFTUEController::IsModularFTUECompleted() && !IsAllQuestDone; }
bool PlayerInfoScript::HasActivatedTorvoQuest(std::string_view questId) const { return AllTorvoQuestData.Contains(questId); }
std::string PlayerInfoScript::SelectedTorvoQuestId() { return Preferences::GetText(kSelectedQuest); }
void PlayerInfoScript::SetSelectedTorvoQuestId(const std::string& id) { Preferences::SetText(kSelectedQuest, id); }
Ptr<NewbieTorvoQuest_R33> PlayerInfoScript::ActiveTorvoQuest() const { return AllTorvoQuestData.Get(SelectedTorvoQuestId()); }

Ptr<NewbieTorvoQuest_R33> PlayerInfoScript::CurrentVisibleTorvoQuest() const
{
    for (NewbieTorvoQuestState_R33 state : {NewbieTorvoQuestState_R33::Claimable, NewbieTorvoQuestState_R33::InProgress}) {
        Ptr<NewbieTorvoQuest_R33> first;
        for (const auto& [id, quest] : AllTorvoQuestData)
            if (quest->State == state && (!first || quest->Order < first->Order)) first = quest;
        if (first) return first;
    }
    return nullptr;
}

void PlayerInfoScript::SetDataForNewbie(const Value& status)
{
    isNewBie = TFUtils::LoadBoolAsInt(status, "is_newbie", isNewBie);
    isDoneNewbieTutorial = TFUtils::LoadBoolAsInt(status, "is_done_newbie_tutorial", isDoneNewbieTutorial);
    IsAllQuestDone = TFUtils::LoadBoolAsInt(status, "is_done_newbie_quest", IsAllQuestDone);
}

void PlayerInfoScript::DidShowTorvoIntro()
{
    const Ref<TutorialController>& tutorials = TutorialController::Instance();
    if (HasTorvoQuest() && tutorials && tutorials->IsBlockComplete("Torvo_Quest_Intro_R33") && !Preferences::Has(kIntroSeen))
        Preferences::SetInt(kIntroSeen, 1);
}

// ---- Line-ups

static bool MayFight(const WrestlerItem& superstar)
{
    const Ref<FactionFeudManager>& feud = FactionFeudManager::Instance();
    if (superstar.InFightCard || (superstar.InFactionFeud && feud && feud->ShouldLockWrestlers())) return false;
    if (superstar.Form && superstar.Form->isJQVS() && !superstar.Form->CanBeAccessedByPlayer()) return false;
    return !superstar.IsLockInFactionBossLineup();
}

static std::optional<GenderType> GenderOf(const WrestlerItem& superstar)
{
    if (!superstar.Form || !superstar.Form->SSGroup()) return {};
    return superstar.Form->SSGroup()->Gender();
}

List<Ptr<WrestlerItem>> PlayerInfoScript::GetAvailableWrestlers() const
{
    List<Ptr<WrestlerItem>> available;
    for (const Ptr<WrestlerItem>& superstar : SaveData->ResourcesData->Wrestlers)
        if (MayFight(*superstar)) available.Add(superstar);
    return available;
}

bool PlayerInfoScript::ShouldReplaceInvalidWrestlers(const List<Ptr<WrestlerItem>>& lineup) const
{
    return lineup.Any([](const Ptr<WrestlerItem>& superstar) { return superstar && !MayFight(*superstar); });
}

List<Ptr<WrestlerItem>> PlayerInfoScript::ReplaceInvalidWrestlers(const List<Ptr<WrestlerItem>>& lineup) const
{
    const List<Ptr<WrestlerItem>> available = GetAvailableWrestlers();
    List<Ptr<WrestlerItem>> repaired;
    for (const Ptr<WrestlerItem>& superstar : lineup) {
        if (!superstar || (!repaired.Contains(superstar) && MayFight(*superstar))) {
            repaired.Add(superstar);
            continue;
        }
        const std::optional<GenderType> gender = GenderOf(*superstar);
        repaired.Add(available.Find(
            [&](const Ptr<WrestlerItem>& other) { return gender && GenderOf(*other) == gender && !repaired.Contains(other); }));
    }
    return repaired;
}

List<Ptr<WrestlerItem>> PlayerInfoScript::GetWrestlerMaxTalent(GenderType gender) const
{
    List<Ptr<WrestlerItem>> strongest = SaveData->ResourcesData->GetNumberStrongestSuperStars(0);
    strongest.RemoveIf([&](const Ptr<WrestlerItem>& superstar) { return GenderOf(*superstar) != gender || superstar->Form->isJQVS(); });
    return strongest;
}

GenderType PlayerInfoScript::GetGenderBySlot(GenderRequire rule, int slot)
{
    const bool isFemale = rule == GenderRequire::Female || (rule == GenderRequire::FemaleMale && slot == 0) ||
                          (rule == GenderRequire::MaleFemale && slot == 1);
    return isFemale ? GenderType::Female : GenderType::Male;
}

List<Ptr<WrestlerItem>> PlayerInfoScript::ChooseByGender(GenderRequire rule) const
{
    if (!IsDefined(rule)) return {};
    List<Ptr<WrestlerItem>> pair;
    for (int slot = 0; slot < 2; ++slot) {
        List<Ptr<WrestlerItem>> strongest = GetWrestlerMaxTalent(GetGenderBySlot(rule, slot));
        Ptr<WrestlerItem> free = strongest.Find([&](const Ptr<WrestlerItem>& superstar) { return !pair.Contains(superstar); });
        if (!free) return {};
        pair.Add(free);
    }
    return pair;
}
List<Ptr<WrestlerItem>> PlayerInfoScript::GetTournamentSSDefault(const Ptr<VersusTourneyItemData>& tourney) const
{
    return tourney ? ChooseByGender(tourney->GenderRequirement) : List<Ptr<WrestlerItem>>();
}
bool PlayerInfoScript::CheckPlayerWreslerMeetGenderRequirement(GenderRequire rule) const { return !ChooseByGender(rule).empty(); }

void PlayerInfoScript::SaveOffensiveSSData(const std::string& tourneyId, const List<Ptr<WrestlerItem>>& lineup)
{
    List<std::string> ids;
    for (const Ptr<WrestlerItem>& superstar : lineup)
        if (superstar) ids.Add(std::string(superstar->Form->ID));
    if (ids.size() >= 2) Multiplayer::ExecuteWithBlocking(Multiplayer::VersusSetOffensive(tourneyId, ids));
}

bool PlayerInfoScript::IsWrestlerOnTournamentDefense(const Ptr<WrestlerItem>& wrestler) const
{
    return ICMultiplayer::tournamentPlayerDataList.Any(
        [&](const Ptr<LKTournamentPlayerData>& record) { return record->defensiveSS.Contains(wrestler); });
}

List<std::string> PlayerInfoScript::GetMyDefenseWrestlers(const InvasionSlotCoordinates& slot) const
{
    return invasionMapData_R28 ? invasionMapData_R28->GetDefenders(slot) : List<std::string>();
}

void PlayerInfoScript::SwitchGenderType()
{
    if (StateData->CurrentActiveQuest) StateData->CurrentActiveQuest->SwitchLoadout();
    UpdateOpponentWrestler();
}

void PlayerInfoScript::UpdateOpponentWrestler()
{
    GameStateData& state = *StateData;
    state.OpponentWrestlers = List<Ptr<WrestlerItem>>(5);
    if (!state.CurrentActiveQuest) return;
    const List<Ptr<QuestLoadoutData>> loadouts = state.CurrentActiveQuest->SetLoadouts();
    for (size_t i = 0; i < std::min(loadouts.size(), state.OpponentWrestlers.size()); ++i)
        if (loadouts[i]) state.OpponentWrestlers[i] = New<WrestlerItem>(*loadouts[i], 1.0);
    const Ptr<QuestLoadoutData> first = state.CurrentActiveQuest->SetLoadout();
    state.OpponentWrestler = first ? New<WrestlerItem>(*first, 1.0) : nullptr;

    const Ptr<ChapterData> chapter = state.CurrentActiveQuest->Chapter();
    if (!chapter || !chapter->IsFightCard() || !FightCardManager::Instance()) return;
    if (Ptr<FightCard> card = FightCardManager::Instance()->GetFightCardOfChapterID(chapter->ID)) card->BuildFightCardOpponent();
}

// ---- Others

void PlayerInfoScript::SetBossMoveList(const List<Ptr<BossAbilityItem>>& moves)
{
    bossMoveDataList.clear();
    for (const Ptr<BossAbilityItem>& move : moves)
        if (move && move->Form) bossMoveDataList.Add(move->Form);
}

int PlayerInfoScript::GetBundleBossMoves(Callback<const Ptr<Bundle>&> callback)
{
    int count = 0;
    const HeldBundle::Done done = [callback](const Ptr<Bundle>& bundle, const Any&) { callback(bundle); };
    for (const Ptr<BossAbilityData>& move : bossMoveDataList) {
        if (!move->normalAnimBundle() && !move->NormalAnimation.empty()) {
            StartRoutine(BossAbilityData::LoadNormalAnimAssetBundleCR(move, done, {}));
            ++count;
        }
        if (!move->finishAnimBundle() && !move->FinisherAnimation.empty()) {
            StartRoutine(BossAbilityData::LoadFinishAnimAssetBundleCR(move, done, {}));
            ++count;
        }
    }
    return count;
}

bool PlayerInfoScript::ShouldCallRegenCurrency() const
{
    if (lastRegenCurrency.empty()) return true;
    const DateTime now = TFUtils::ServerTimeUtc();
    for (const auto& [currency, last] : lastRegenCurrency)
        if (last.AddMinutes(currency->RegenerationTimeInMin) < now &&
            SaveData->ResourcesData->GetCurrencyAmount(currency->ID) < currency->RegenerationMax)
            return true;
    return false;
}

bool PlayerInfoScript::ShouldShowBannedPopup() const
{
    const LKPlayerData& player = *SaveData->PlayerData;
    return player.PlayerDataLoaded && player.UserBanned && player.UserBanStatus == LKPlayerData::BanType::EntireApp &&
           TFUtils::ServerTimeUtc() <= player.UserBannedUntil;
}

int64_t PlayerInfoScript::InvasionEnergyAmount() const { return SaveData->ResourcesData->GetCurrencyAmount("InvasionEnergy"); }
