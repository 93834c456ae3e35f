/*
 * Finds the first link that two members of a team share, keeps one for each side, and makes a
 * boost of it for the superstars who belong to it. UpdateLinkBonuses has to run before the battle
 * scene, since it changes nothing once inside. Readers go through ActiveLink, which checks the
 * kind of match again on each call.
 */
#include "battle/rules/LinkBonusController.h"
#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SceneFlowManager.h"
#include "battle/hud/Boost.h"
#include "battle/rules/BuffData.h"
#include "battle/session/LKGame_R50.h"
#include "core/TFUtils.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/EraAndStableData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/rows/WrestlerLinksData.h"

DESCRIBE(LinkBonusController)
{
    SCENE("SpindleStartUpScene", Lasting::ThroughLoads);
} // the battle knows the links of the screens before it

void LinkBonusItem::RegisterData(const Ptr<EraAndStableData>& link)
{
    group = link;
    // Without a link only group is cleared; the id and texts keep what they had.
    if (!link) return;
    link_ID = link->ID;
    link_logo = link->LogoTexture();
    link_description = link->Description();
}

// A tag team's link may be limited to a time. The table gives categories by name or by number.
static bool CountsNow(const EraAndStableData& link)
{
    if (Parse<SSLinkCategory>(link.LinkCategory(), EnumText::OrDigits) != SSLinkCategory::TagTeam) return true;
    // Two unset times mean that the link has no limit.
    if (link.StartTime() == DateTime() && link.EndTime() == DateTime()) return true;
    const DateTime now = TFUtils::ServerTimeUtc();
    // The start belongs to the period and the end doesn't: at exactly EndTime the link has stopped
    // counting.
    return link.StartTime() <= now && now < link.EndTime();
}

static bool IsLinked(std::string_view groupID, std::string_view linkID)
{
    // A pair is stored in one row, so the group may stand on either side of it.
    return WrestlerLinksDataManager::Instance().GetDatabase().Any(
        [&](const Ptr<WrestlerLinksData>& row) { return row->LinkID() == linkID && (row->SS1() == groupID || row->SS2() == groupID); });
}

// The first link that two of the team share and that brings something.
static Ptr<LinkBonusItem> FindLink(const LinkBonusController::Team& team)
{
    WrestlerLinksDataManager& links = WrestlerLinksDataManager::Instance();
    // Earlier members take precedence: in a team of A, B and C, the links of A are tried with B
    // and C before those of B with C. Empty places and superstars without Form are passed over.
    for (size_t i = 0; i < team.size(); ++i) {
        if (!team[i] || !team[i]->Form) continue;
        for (const Ptr<EraAndStableData>& link : links.GetSSLinkList(team[i]->Form->GroupID())) {
            // A link that brings nothing or is out of its time is skipped, so that it can't hide a
            // later one that counts.
            if (!link || link->Buff().empty() || !CountsNow(*link)) continue;
            for (size_t j = i + 1; j < team.size(); ++j) {
                if (!team[j] || !team[j]->Form || !IsLinked(team[j]->Form->GroupID(), link->ID)) continue;
                auto item = New<LinkBonusItem>();
                item->RegisterData(link);
                return item;
            }
        }
    }
    return nullptr;
}

bool LinkBonusController::IsTeamMatch()
{
    // A versus match counts as a team match whatever its special type.
    if (PlayerInfoScript::State().IsPVP) return true;
    const SpecialMatchType match = LKGame_R50::GetSpecialMatchType();
    return match == SpecialMatchType::TagTeam || match == SpecialMatchType::SixMenTagMatch;
}

void LinkBonusController::UpdateLinkBonuses(const Team& team, const Team& opponents)
{
    if (SceneFlowManager::InBattleScene() || !IsTeamMatch()) return;
    // Both are overwritten even when nothing is found, so a changed team loses its former link.
    p1_active_link = FindLink(team);
    p2_active_link = FindLink(opponents);
}

Ptr<LinkBonusItem> LinkBonusController::ActiveLink(bool isOpponent) const
{
    if (!IsTeamMatch()) return nullptr; // else the last match's are left over
    return isOpponent ? p2_active_link : p1_active_link;
}

Ptr<Boost> LinkBonusController::GetLinkBoostWithWrestler(const WrestlerItem& wrestler, bool isOpponent) const
{
    const Ptr<LinkBonusItem> link = ActiveLink(isOpponent);
    // Membership of the link decides, not being one of the two who were found: a third team member
    // who belongs to it gets the boost as well.
    if (!link || !wrestler.Form || !DoesWrestlerHaveLink(*wrestler.Form, link->link_ID)) return nullptr;
    return New<Boost>(link->link_logo, BuffData(*link).Desc, 0, WrestlerTier::Bronze, false);
}

bool LinkBonusController::DoesWrestlerHaveLink(const WrestlerData& wrestler, std::string_view linkID)
{
    return IsLinked(wrestler.GroupID(), linkID);
}
