// A member in the ranks of a feud.
#include "app/home/ScreenQueries.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/system/Preferences.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"
#include "factions/FactionEvents.h"
#include "factions/feud/FactionFeudLeaderboardController.h"
#include "factions/feud/FactionFeudLeaderboardEntryData.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/feud/FactionFeudMatchup.h"
#include "factions/feud/FeudWays.h"
#include "factions/home/FactionLifeRequests.h"
#include "factions/home/FactionManager_r47.h"
#include "factions/home/NudgeType.h"
#include "factions/members/AllianceUserData.h"
#include "net/RequestBuilder.h"
#include "ui/stack/UITemplates.h"
#include "ui/TemplateParts.h"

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
    Write(roleText, hasLeft ? "" : AllianceUserData::LoadLocalizedRole(entry->role));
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
    Write(rankText, known ? std::to_string(known->PlayerRankInFaction) : "");
    Write(scoreText, ZQXLocalization::GetFormattedNumber(member->warScore));
    ShowMedal(0);
    ShowName(userNameText, member->name);
    Write(factionNameText, ZQXLocalization::Get("!!SUPERSTARS") + ": " + std::to_string(member->GetUninjuredWrestlerCount()) + " / " +
                               std::to_string(member->GetTotalWrestlerCount()));
    Write(roleText, known ? known->GetRoleName() : "");
    Switch(roleText, bool(known));
    Switch(MyFlag, member->ID == PlayerInfoScript::Player().ID);
    for (const Ref<SceneObject>& part : {leftFaction, nudgeBell ? Ref(&nudgeBell->GetObject()) : nullptr}) Switch(part, false);
}

void Tile::onClickMember()
{
    const FactionFeudManager& feuds = *FactionFeudManager::Instance();
    const Ptr<FactionFeudMatchup>& others = feuds.curOpponentMatchup;
    if (m_member && others) FeudWays::ShowLineUp(m_member, others->GetMemberByID(m_member->ID) ? others : feuds.curAllianceMatchup);
}

// ---- The bell, for those who rule in the faction

static bool IsResting(const Tile::Entry& member) { return member.contextualCoolDown >= TFUtils::EpochTimeUint(); }

void Tile::DisplayNudgeIcon()
{
    const bool canBeNudged = !m_entry->hasLeftFaction && !m_entry->id.empty() && m_entry->id != PlayerInfoScript::Player().ID &&
                             FactionManager_r47::ShouldShowNudgeButton(m_entry->factionID);
    Switch(nudgeBell, canBeNudged);
    if (nudgeBell) nudgeBell->SetAlpha(IsResting(*m_entry) ? 0.3f : 1);
}

void Tile::OnClickNudge()
{
    static constexpr const char *kWarning = "frontEnd_faction_nudge_warning_r47", *kQuestion = "frontEnd_contextual_nudge_r47";
    if (!m_entry || m_entry->id.empty()) return;
    if (IsResting(*m_entry))
        return UIManager::Instance()->QueuePush(
            kWarning, New<ScreenInfo>(ScreenInfo{{"FactionNudgeWarningScreen", m_entry->contextualCoolDown}}), /*showOnTop=*/true);
    if (Preferences::Has("NotShowFFContextual") || !UITemplates::GetPrefabComponent<UIScreen>(kQuestion)) return Nudge();
    UIManager::Instance()->QueuePush(kQuestion,
        New<ScreenInfo>(ScreenInfo{
            {"ContextualNudgeScreen", m_entry->id}, {"FFContextualNudgeTile", Ref(this)}, {"ContextualNudgeReceiver", m_entry->name}}),
        /*showOnTop=*/true);
}

void Tile::Nudge()
{
    ICMultiplayerEvent::ContextualNudgeCallback += Bind(this, &Tile::OnNudged);
    const Ptr<TFServerOp> request = Multiplayer::SendFactionNudge({m_entry->id}, ZQXLocalization::Get("!!R47_FEUD_CONTEXTUAL_TITLE"),
        ZQXLocalization::Get("!!R47_FEUD_CONTEXTUAL_BODY"), NudgeType::ft_nudge_cd, Bind(this, &Tile::StopListening));
    Multiplayer::ExecuteWithBlocking(request->AlsoIfLost()); // a second tap would be refused
}
void Tile::OnNudged(bool, const Map<std::string, uint32_t>& ends)
{
    for (const auto& [userId, end] : ends) SetDataAfterSend(userId, end);
}
void Tile::StopListening(bool, const Value&) { ICMultiplayerEvent::ContextualNudgeCallback -= Bind(this, &Tile::OnNudged); }
void Tile::OnDisabled() { StopListening(false, {}); }

void Tile::SetDataAfterSend(const std::string& userId, uint32_t coolDownEnd, bool updatesUI)
{
    if (const Ref<FactionFeudLeaderboardController> ranks = FindScreen<FactionFeudLeaderboardController>())
        ranks->SetNudgeCoolDown(userId, coolDownEnd);
    if (!m_entry || m_entry->id != userId) return;
    m_entry->contextualCoolDown = coolDownEnd;
    if (updatesUI) DisplayNudgeIcon();
}
