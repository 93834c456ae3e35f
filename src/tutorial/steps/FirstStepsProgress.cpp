#include "tutorial/steps/FirstStepsProgress.h"

#include "analytics/LKAnalyticsTransaction.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SpindleSessionManager.h"
#include "core/TFUtils.h"
#include "data/Cells.h"
#include "engine/core/DateTime.h"
#include "engine/core/Format.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "engine/system/Preferences.h"
#include "items/CurrencyData.h"
#include "net/Player.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/PosterData.h"

namespace FirstStepsProgress {

static constexpr const char *kOwner = "SAVE_FTUE_PLAYER", *kStep = "SAVE_PROGRESS_MODULAR_FTUE", *kSuperstars = "SAVE_FTUE_WRESTLER",
                            *kPrizes = "SAVE_FTUE_PVE_REWARDS", *kLevelUp = "is_wrestler_level_updated",
                            *kEnded = "IS_COMPLETE_MODULAR_FTUE", *kEndDate = "CompletedFTUEDateTime";

// ---- Whose it is. Before the login nobody else can be meant.

static std::string CurrentPlayer()
{
    const Ref<SpindleSessionManager>& session = SpindleSessionManager::Instance();
    return session && session->ThePlayer ? session->ThePlayer->playerId : "";
}

static bool IsOwn()
{
    const std::string owner = Preferences::GetText(kOwner), player = CurrentPlayer();
    return owner.empty() || player.empty() || owner == player;
}

// Before anything is written.
static void TakeOver()
{
    if (!IsOwn())
        for (const char* key : {kStep, kSuperstars, kPrizes, kLevelUp}) Preferences::Delete(key);
    if (const std::string player = CurrentPlayer(); !player.empty()) Preferences::SetText(kOwner, player);
}

static std::string Noted(const char* key) { return IsOwn() ? Preferences::GetText(key) : ""; }

static void Note(const char* key, const std::string& entry)
{
    TakeOver();
    Preferences::SetText(key, Preferences::GetText(key) + entry + ",");
}

// ---- The step

int Step() { return IsOwn() ? Preferences::GetInt(kStep) : 0; }

void SaveStep(int step)
{
    TakeOver();
    Preferences::SetInt(kStep, step);
    Preferences::Save();
}

// ---- What was won

void AddSuperstar(const std::string& id)
{
    LKResourceData& resources = PlayerInfoScript::Resources();
    if (resources.GetWrestler(id)) return;
    const Ptr<WrestlerItem> recruit = New<WrestlerItem>(id, 0);
    if (!recruit->Form) return;
    recruit->IsPlayerOwned = true;
    resources.AddWrestlerLocal(recruit, LKAnalyticsTransaction::Make("rewards", "tutorial"));
}

void NoteSuperstar(const std::string& id)
{
    if (!SplitAndTrim(Noted(kSuperstars), ',').Contains(id)) Note(kSuperstars, id);
}

bool HasPaid(const std::string& questId)
{
    return SplitAndTrim(Noted(kPrizes), ',').Any([&](const std::string& prize) { return Split(prize, ':')[0] == questId; });
}

void NotePrize(const std::string& questId, const std::string& itemId, int amount)
{
    Note(kPrizes, Format("{0}:{1}:{2}", questId, itemId, amount));
}

void GiveAgain()
{
    for (const std::string& id : SplitAndTrim(Noted(kSuperstars), ',')) AddSuperstar(id);
    const auto why = LKAnalyticsTransaction::Make("rewards", "tutorial");
    for (const std::string& prize : SplitAndTrim(Noted(kPrizes), ',')) {
        const List<std::string> parts = Split(prize, ':');
        int amount = 0;
        if (parts.size() != 3 || !TryParseNumber(parts[2], amount)) continue;
        if (CurrencyDataManager::Instance().GetData(parts[1]))
            PlayerInfoScript::Resources().AddCurrencyToInventoryLocal(parts[1], amount, why);
        else if (const Ptr<PosterData> poster = PosterDataManager::Instance().GetData(parts[1]))
            PlayerInfoScript::Resources().AddPosterLocal(poster, amount, why);
    }
}

// ---- The end

void NoteLevelUp()
{
    TakeOver();
    Preferences::SetInt(kLevelUp, 1);
    Preferences::Save();
}
bool HasLeveledUp() { return IsOwn() && Preferences::GetInt(kLevelUp) == 1; }

void NoteEnd()
{
    Preferences::SetInt(kEnded, 1);
    Preferences::SetText(kEndDate, TFUtils::ServerTimeUtc().ToText("d"));
    Preferences::Save();
}

} // namespace FirstStepsProgress
