#include "pvp/VersusLeagueData.h"

#include "core/ZQXLocalization.h"
#include "data/GameConstants.h"
#include "engine/core/Json.h"
#include "engine/core/Numbers.h"
#include "engine/system/Preferences.h"
#include "pvp/VersusTourneyItemData.h"

BATCH_TABLE(80, VersusLeagueDataManager_R36, "db_VersusLeagueConfiguration.json", TableFormat::Csv)
COLUMNS(VersusLeagueData)
{
    COLUMN("ID", ID)
    COLUMN("LeagueConfigurationID", LeagueConfigurationID)
    COLUMN("LeagueID", LeagueID)
    COLUMN("LeagueName", LeagueName)
    COLUMN("TierName", TierName)
    COLUMN("NotorietyMin", NotorietyMin)
    COLUMN("NotorietyMax", NotorietyMax, ToInt(NotorietyMin + 1.0))
    COLUMN("BaseODVMultipliers", BaseODVMultipliers)
    COLUMN("ODVMatchmakingRangeMinus", ODVMatchmakingRangeMinus)
    COLUMN("ODVMatchmakingRangePlus", ODVMatchmakingRangePlus)
    COLUMN("VSCPerAttackWin", VSCPerAttackWin)
    COLUMN("VSCPerDefenseWin", VSCPerDefenseWin)
    COLUMN("VSCLimitPerPeriod", VSCLimitPerPeriod, 1)
    COLUMN("BasePlayerXPRewardOnWin", BasePlayerXPRewardOnWin)
    COLUMN("WeeklyReward", WeeklyReward)
    IconTexture = "UI/PVPLeague/" + record.Text("IconTexture");
    if (!Color::TryParse(record.Text("IconColor"), IconColor)) IconColor = Color::FromBytes(0x1F, 0xCC, 0xDD);
}

std::string VersusLeagueData::NameWithTier() const { return ZQXLocalization::Get(LeagueName) + "\u00A0" + ZQXLocalization::Get(TierName); }

Ptr<VersusLeagueData> VersusLeagueDataManager_R36::GetLeagueDataBaseOnID(std::string_view ladderID, std::string_view leagueID) const
{
    return Find([&](const VersusLeagueData& league) { return league.LeagueConfigurationID == ladderID && league.LeagueID == leagueID; });
}

Ptr<VersusLeagueData> VersusLeagueDataManager_R36::GetLeagueDataBaseOnElo(std::string_view ladderID, int rating) const
{
    return Find([&](const VersusLeagueData& league) {
        const bool isTop = league.NotorietyMax < 1; // open above
        return league.LeagueConfigurationID == ladderID && league.NotorietyMin <= rating && (isTop || rating <= league.NotorietyMax);
    });
}

void VersusLeagueDataManager_R36::Clear()
{
    DataManager::Clear();
    VersusLeagueSaved.clear();
}

// ---- The leagues that the device remembers

// League ids by tournament. What cannot be read counts as nothing, so that the next save replaces it.
static ValueMap ReadSaved()
{
    const Value saved = Json::Parse(Preferences::GetText(GameConstants::SAVE_VERSUS_PROGRESS));
    return saved.IsMap() ? saved.Map() : ValueMap();
}

static void WriteSaved(const ValueMap& saved) { Preferences::SetText(GameConstants::SAVE_VERSUS_PROGRESS, Json::Write(saved)); }

void VersusLeagueDataManager_R36::SaveVersusLeague(std::string_view tourneyID, std::string_view leagueID)
{
    ValueMap saved = ReadSaved();
    saved.Set(tourneyID, std::string(leagueID));
    CacheVersusLeague(tourneyID, leagueID);
    WriteSaved(saved);
}

void VersusLeagueDataManager_R36::CacheVersusLeague(std::string_view tourneyID, std::string_view leagueID)
{
    if (const Ptr<VersusTourneyItemData> tourney = VersusTourneyDataManager_R36::Instance().GetData(tourneyID))
        VersusLeagueSaved.Set(tourneyID, GetLeagueDataBaseOnID(tourney->LeagueConfigurationID, leagueID));
}

Ptr<VersusLeagueData> VersusLeagueDataManager_R36::LoadVersusLeague(std::string_view tourneyID)
{
    const ValueMap saved = ReadSaved();
    const Value* leagueID = saved.Find(tourneyID);
    if (!leagueID || !leagueID->IsText() || !VersusTourneyDataManager_R36::Instance().ContainsKey(tourneyID)) return nullptr;
    CacheVersusLeague(tourneyID, leagueID->Text());
    return VersusLeagueSaved.Get(tourneyID);
}

void VersusLeagueDataManager_R36::RemoveTourneyEnded()
{
    constexpr int kAlwaysKept = 20;
    const ValueMap saved = ReadSaved();
    if (saved.Count() <= kAlwaysKept) return;
    ValueMap kept;
    for (const auto& [tourneyID, leagueID] : saved) {
        const Ptr<VersusTourneyItemData> tourney = VersusTourneyDataManager_R36::Instance().GetData(tourneyID);
        if (!tourney || !tourney->isTournamentEnded()) kept.Set(tourneyID, leagueID);
    }
    WriteSaved(kept);
}
