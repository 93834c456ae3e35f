// A member in the ranks of a feud.
#include "app/home/ScreenQueries.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Text.h"
#include "factions/feud/FactionFeudLeaderboardController.h"
#include "factions/feud/FactionFeudLeaderboardEntryData.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/feud/FactionFeudMatchup.h"
#include "factions/feud/FeudWays.h"
#include "factions/home/FactionManager_r47.h"
#include "factions/home/NudgeBell.h"
#include "factions/members/AllianceUserData.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

using Tile = FactionFeudMemberTileScript;

DESCRIBE(FactionFeudMemberTileScript)
{
    TEMPLATE("Prefabs/Factions/FeudMemberRank");
    FIELDS(roleText, MyFlag, leftFaction, nudgeBell)
    BUTTONS(OnClickNudge, onClickMember)
}

void Tile::PopulateLeaderboard(const Ptr<Entry>& entry)
{
    m_entry = entry;
    const bool hasLeft = entry->hasLeftFaction;
    ShowPlace(entry->rank, entry->score);
    if (hasLeft) {
        Write(rankText, "-");
        ShowMedal(0);
    }
    ShowName(userNameText, entry->name);
    ShowFaction(factionNameText, hasLeft ? entry->factionName : "");
    const std::string role = AllianceUserData::LoadLocalizedRole(entry->role);
    Write(roleText, entry->level > 0 ? ZQXLocalization::Fill("!!FF_MEMBER_FACTS", role, entry->level) : role);
    Switch(roleText, !hasLeft);
    Switch(leftFaction, hasLeft);
    Switch(MyFlag, entry->id == PlayerInfoScript::Player().ID);
    DisplayNudgeIcon();
}

// ---- In a team

void Tile::Populate(const Ptr<FactionFeudMember>& member)
{
    const Ptr<AllianceUserData>& known = member->data; // of the player's own faction
    m_member = member;
    Write(rankText, known ? Grouped(known->PlayerRankInFaction) : "");
    Write(scoreText, ZQXLocalization::GetFormattedNumber(member->warScore));
    ShowMedal(0);
    ShowName(userNameText, member->name);
    Write(factionNameText, ZQXLocalization::Get("!!SUPERSTARS") + ": " + Grouped(member->GetUninjuredWrestlerCount()) + " / " +
                               Grouped(member->GetTotalWrestlerCount()));
    Write(roleText, known ? known->GetRoleName() : "");
    Switch(roleText, bool(known));
    Switch(MyFlag, member->ID == PlayerInfoScript::Player().ID);
    Switch(leftFaction, false);
    Switch(nudgeBell, false);
}

void Tile::onClickMember()
{
    const FactionFeudManager& feuds = *FactionFeudManager::Instance();
    const Ptr<FactionFeudMatchup>& others = feuds.curOpponentMatchup;
    if (m_member && others) FeudWays::ShowLineUp(m_member, others->GetMemberByID(m_member->ID) ? others : feuds.curAllianceMatchup);
}

// ---- The bell, for those who rule in the faction

void Tile::DisplayNudgeIcon()
{
    const bool canBeNudged = !m_entry->hasLeftFaction && m_entry->id != PlayerInfoScript::Player().ID &&
                             FactionManager_r47::ShouldShowNudgeButton(m_entry->factionID);
    nudgeBell->Show({m_entry->id, m_entry->name, m_entry->contextualCoolDown}, canBeNudged);
}

void Tile::OnClickNudge()
{
    nudgeBell->Call(New<ScreenInfo>(ScreenInfo{{"FFContextualNudgeTile", Ref(this)}}),
        Bind(this, [](Tile& self, const std::string& userId, uint32_t end) { self.SetDataAfterSend(userId, end); }));
}

void Tile::SetDataAfterSend(const std::string& userId, uint32_t coolDownEnd, bool updatesUI)
{
    if (const Ref<FactionFeudLeaderboardController> ranks = FindScreen<FactionFeudLeaderboardController>())
        ranks->SetNudgeCoolDown(userId, coolDownEnd);
    if (!m_entry || m_entry->id != userId) return;
    m_entry->contextualCoolDown = coolDownEnd;
    if (updatesUI) DisplayNudgeIcon();
}
