#include "factions/feud/FactionFeudMember.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "data/MiscParams.h"
#include "engine/core/Guard.h"
#include "engine/core/Numbers.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/members/AllianceManager.h"
#include "factions/members/AllianceUserData.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/plates/RuneItem_R39.h"
#include "items/flags/FlagManager.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"

static void MarkForFeud(WrestlerItem& superstar)
{
    superstar.InFactionFeud = superstar.IsSkinLocked = true;
    superstar.AILevel = MiscParams::Instance().FactionFeudAILevel;
}

// The superstar that the player owns, also when it has risen since the teams were set.
static Ptr<WrestlerItem> OwnedLike(const WrestlerItem& superstar)
{
    const LKResourceData& owned = PlayerInfoScript::Resources();
    const Ptr<WrestlerItem> same = owned.GetWrestlerFromFormId(superstar.Form->ID);
    return same ? same : owned.GetWrestlerBySSGroupID(superstar.Form->GroupID());
}

// Places that are free, and superstars that no table knows, stay empty.
static Ptr<WrestlerItem> ReadSuperstar(const Value& record, bool isOfPlayer)
{
    Ptr<WrestlerItem> superstar;
    Guarded("a superstar of a feud", [&] {
        if (!record.IsMap() || record.size() == 0) return;
        const auto read = New<WrestlerItem>(record, /*isPlayerOwned=*/false);
        if (!read->Form) return;
        MarkForFeud(*read);
        superstar = read;
    });
    const Ptr<WrestlerItem> owned = superstar && isOfPlayer ? OwnedLike(*superstar) : nullptr;
    return owned ? owned : superstar;
}

Ptr<FactionFeudMember> FactionFeudMember::Read(const std::string& id, const Value& lineUp, const Value& flags)
{
    const auto member = New<FactionFeudMember>();
    const Ref<AllianceManager>& factions = AllianceManager::Instance();
    member->ID = id;
    member->data = factions ? factions->GetAllianceUserData(id) : nullptr;
    member->name = member->data ? member->data->Name : "FactionDataNull";
    for (const Value& record : lineUp.IsList() ? lineUp.List() : ValueList()) {
        member->wrestlers.Add(ReadSuperstar(record, id == PlayerInfoScript::Player().ID));
        member->wrestlerIds.Add(member->wrestlers.back() ? std::string(member->wrestlers.back()->Form->ID) : "");
    }
    if (flags.IsMap()) Guarded("the flags of a feud's member", [&] { member->flagManager = New<FlagManager>(flags); });
    member->RefreshTotalTalent();
    return member;
}

void FactionFeudMember::Populate(const Ptr<AllianceUserData>& self, List<std::string> ids, List<Ptr<WrestlerItem>> superstars, int talent)
{
    data = self;
    ID = self ? self->Id : "";
    name = self ? self->Name : "";
    wrestlerIds = std::move(ids);
    wrestlers = std::move(superstars);
    totalTalent = talent;
}

void FactionFeudMember::PopulateBeltRuneData(const Value& holdings)
{
    allBelts.clear();
    allRunes.clear();
    const auto each = [&](std::string_view key, auto read) {
        const Value* records = holdings.Find(key);
        for (const Value& record : records && records->IsList() ? records->List() : ValueList())
            if (record.IsMap()) Guarded("a title of a feud's member", [&] { read(record); });
    };
    each("belts", [&](const Value& record) {
        const auto belt = New<BeltItem_R39>(record);
        allBelts.Set(belt->WresterID.empty() ? "ID" : belt->WresterID, belt);
    });
    for (const char* key : {"runes", "skill_runes"})
        each(key, [&](const Value& record) {
            const auto rune = New<RuneItem_R39>(record);
            allRunes.Make(rune->beltID).Add(rune);
        });
}

// The health of the player's own superstars is that of his roster.
void FactionFeudMember::UpdateProgress(const Value& entry, bool isOpponent)
{
    for (const Ptr<WrestlerItem>& superstar : ID == PlayerInfoScript::Player().ID ? List<Ptr<WrestlerItem>>() : wrestlers) {
        const Value* state = superstar ? entry.Find(superstar->Form->ID) : nullptr;
        if (!state || !state->IsMap()) continue;
        const double health = std::max(0.0, double(TFUtils::LoadFloat(*state, "health_pct", 1)));
        const bool isPoints = !isOpponent && health > 1; // older servers tell those of mates so
        superstar->SetCurrentHP(ToInt(isPoints ? health : RoundHalfEven(std::min(health, 1.0) * superstar->HP())));
    }
    const bool isTaken = TFUtils::LoadBool(entry, "claimed", false);
    claimedID = isTaken ? TFUtils::LoadString(entry, "claimed_by", "") : "";
    numberOfFightsByClaimed = isClaimed() ? TFUtils::LoadInt(entry, "num_fights", 0) : 0;
    fightsWon.clear();
    if (const Value* fights = entry.Find("fights_won"); fights && fights->IsList())
        for (const Value& won : fights->List()) fightsWon.Add(won.To<bool>());
}

// ---- Questions

int FactionFeudMember::GetTotalTalent() const
{
    int talent = 0;
    for (const Ptr<WrestlerItem>& superstar : wrestlers) talent += superstar ? superstar->Talent() : 0;
    return talent;
}

int FactionFeudMember::GetTotalWrestlerCount() const
{
    return int(std::ranges::count_if(wrestlers, [](const Ptr<WrestlerItem>& superstar) { return superstar && superstar->Form; }));
}

static bool CanFight(const Ptr<WrestlerItem>& superstar) { return superstar && !superstar->isDefeatedFF(); }

int FactionFeudMember::GetUninjuredWrestlerCount() const { return int(std::ranges::count_if(wrestlers, CanFight)); }

Ptr<WrestlerItem> FactionFeudMember::GetNextPrevAvailableWrestler(const Ptr<WrestlerItem>& current, bool isNext) const
{
    const int count = wrestlers.Count();
    const int found = wrestlers.FindIndex([&](const Ptr<WrestlerItem>& superstar) {
        return superstar && current && superstar->Form && current->Form && superstar->Form->ID == current->Form->ID;
    });
    const int from = found >= 0 ? found : isNext ? count - 1 : 0;
    for (int step = 1; step <= count; ++step) {
        const Ptr<WrestlerItem>& superstar = wrestlers[size_t((from + (isNext ? step : count - step)) % count)];
        if (CanFight(superstar)) return superstar;
    }
    return nullptr;
}

std::string FactionFeudMember::GetLastOnline() const { return data ? data->GetLastOnlineText() : ""; }
