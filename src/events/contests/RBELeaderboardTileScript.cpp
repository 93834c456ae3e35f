#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "events/contests/RBELeaderboardController_R44.h"
#include "events/contests/RBEUser.h"
#include "factions/home/NudgeBell.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceLogoData.h"
#include "factions/members/AllianceManager.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(RBELeaderboardTileScript)
{
    OPTIONAL_FIELDS(membersText, factionIcon, nudgeBell)
    BUTTONS(OnTapContextualNudge)
}

void RBELeaderboardTileScript::Show(const Line& line)
{
    m_line = line;
    const RBEEntry& entry = *line.entry;
    ShowPlace(entry.Rank, entry.Score);
    const bool hasLeft = entry.hasLeftFaction;
    if (hasLeft) Write(rankText, "");
    else if (entry.Rank < 1) Write(rankText, ZQXLocalization::Get("!!PVP_UNRANKED"));
    if (hasLeft) ShowMedal(0);
    const std::string& name = line.isOfFaction && !entry.AllianceName.empty() ? entry.AllianceName : entry.UserName;
    ShowName(userNameText, name);
    if (userNameText) userNameText->SetColor(ColorOf(hasLeft ? 0 : entry.Rank));

    Switch(membersText, line.isOfFaction && entry.AllianceMaxCount > 0);
    if (line.isOfFaction) {
        Switch(factionNameText, false);
        const std::string members = ZQXLocalization::Fill("!!ALLIANCE_NUM_MEMBERS", entry.AllianceMembers, entry.AllianceMaxCount);
        Write(membersText, Format("{0} {1} · {2}", ZQXLocalization::Get("!!R23_LV"), entry.AllianceLevel, members));
    } else {
        const bool isWithout = ToLower(entry.AllianceName).find("no-syndicate") != std::string::npos;
        ShowFaction(factionNameText, isWithout ? ZQXLocalization::Get("!!FACTION_NOT_IN_FACTION_LABEL") : entry.AllianceName);
    }
    const Ptr<Sprite> logo =
        line.isOfFaction && !entry.AllianceSymbol.empty() ? AllianceLogoDataManager::GetSprite(entry.AllianceSymbol) : nullptr;
    Switch(factionIcon, bool(logo));
    if (logo && factionIcon) factionIcon->SetSprite(logo);
    DrawBell();
}

// ---- The bell, on members of the player's own faction

void RBELeaderboardTileScript::DrawBell()
{
    if (!nudgeBell) return;
    const RBEEntry& entry = *m_line.entry;
    const Ptr<AllianceData> faction = AllianceManager::IsInFaction() ? AllianceManager::Instance()->PlayerAlliance : nullptr;
    const bool isMate = faction && entry.AllianceID == faction->ID && entry.UserID != PlayerInfoScript::Player().ID;
    nudgeBell->Show({entry.UserID, entry.UserName, entry.ContextualCoolDown}, m_line.canBeNudged && isMate);
}

void RBELeaderboardTileScript::OnTapContextualNudge()
{
    nudgeBell->Call(
        New<ScreenInfo>(ScreenInfo{{"RBEContextualNudgeTile", Ref(this)}}), Bind(this, &RBELeaderboardTileScript::SetDataAfterSend));
}

void RBELeaderboardTileScript::SetDataAfterSend(const std::string& userId, uint32_t coolDownEnd)
{
    if (const Ref<RBELeaderboardController_R44> board = UIManager::Instance()->TryGetScreen<RBELeaderboardController_R44>())
        board->SetNudgeCoolDown(userId, coolDownEnd);
    if (!m_line.entry || m_line.entry->UserID != userId) return;
    m_line.entry->ContextualCoolDown = coolDownEnd;
    DrawBell();
}
