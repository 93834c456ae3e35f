#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/animation/Animator.h"
#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "engine/system/Preferences.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "events/contests/RBELeaderboardController_R44.h"
#include "events/contests/RBEUser.h"
#include "factions/FactionEvents.h"
#include "factions/home/ContextualNudgeAnimSmb.h"
#include "factions/home/FactionLifeRequests.h"
#include "factions/home/NudgeType.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceLogoData.h"
#include "factions/members/AllianceManager.h"
#include "net/RequestBuilder.h"
#include "ui/stack/UIManager.h"
#include "ui/stack/UITemplates.h"
#include "ui/TemplateParts.h"

DESCRIBE(RBELeaderboardTileScript)
{
    OPTIONAL_FIELDS(leftFactionText, membersText, factionIcon, nudgeBell, leftFactionBG)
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

    Switch(leftFactionBG, hasLeft);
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

static bool IsResting(const RBEEntry& member) { return member.ContextualCoolDown >= TFUtils::EpochTimeUint(); }

void RBELeaderboardTileScript::DrawBell()
{
    const RBEEntry& entry = *m_line.entry;
    const Ptr<AllianceData> faction = AllianceManager::IsInFaction() ? AllianceManager::Instance()->PlayerAlliance : nullptr;
    const bool isMate =
        faction && entry.AllianceID == faction->ID && !entry.UserID.empty() && entry.UserID != PlayerInfoScript::Player().ID;
    Switch(nudgeBell, m_line.canBeNudged && isMate);
    if (nudgeBell) nudgeBell->SetAlpha(IsResting(entry) ? 0.3f : 1);
}

void RBELeaderboardTileScript::OnTapContextualNudge()
{
    static constexpr const char *kWarning = "frontEnd_faction_nudge_warning_r47", *kQuestion = "frontEnd_contextual_nudge_r47";
    const Ptr<RBEEntry> member = m_line.entry;
    if (!member || member->UserID.empty()) return;
    if (IsResting(*member)) {
        UIManager::Instance()->QueuePush(
            kWarning, New<ScreenInfo>(ScreenInfo{{"FactionNudgeWarningScreen", member->ContextualCoolDown}}), /*showOnTop*/ true);
        return;
    }
    const bool asks = !Preferences::Has("NotShowRBEContextual") && UITemplates::GetPrefabComponent<UIScreen>(kQuestion);
    if (!asks) return Nudge();
    UIManager::Instance()->QueuePush(kQuestion,
        New<ScreenInfo>(ScreenInfo{{"ContextualNudgeScreen", member->UserID}, {"RBEContextualNudgeTile", Ref(this)},
            {"ContextualNudgeReceiver", member->UserName}}),
        /*showOnTop*/ true);
}

// The faction's messages tell how long he may rest now.
void RBELeaderboardTileScript::Nudge()
{
    ICMultiplayerEvent::ContextualNudgeCallback += Bind(this, &RBELeaderboardTileScript::OnNudged);
    nudgeBell->GetComponent<Animator>()->SetTrigger(ContextualNudgeAnimSmb::RUN_ANIM);
    const Ptr<TFServerOp> request = Multiplayer::SendFactionNudge({m_line.entry->UserID},
        ZQXLocalization::Get("!!R47_RBE_CONTEXTUAL_TITLE"), ZQXLocalization::Get("!!R47_RBE_CONTEXTUAL_BODY"), NudgeType::rbe_nudge_cd,
        Bind(this, &RBELeaderboardTileScript::StopListening));
    Multiplayer::ExecuteWithBlocking(request->AlsoIfLost()); // a second tap would be refused
}

// It rings until it is known that he has been called.
void RBELeaderboardTileScript::OnNudged(bool success, const Map<std::string, uint32_t>& ends)
{
    const Ref<ContextualNudgeAnimSmb> ringing = nudgeBell->GetComponent<Animator>()->GetBehaviour<ContextualNudgeAnimSmb>();
    const Callback<> show = Bind(this, [ringing, ends](RBELeaderboardTileScript& self) {
        ringing->OnStateExitCallback = nullptr;
        for (const auto& [userId, end] : ends) self.SetDataAfterSend(userId, end);
    });
    if (success) ringing->OnStateExitCallback = show;
    else show();
}
void RBELeaderboardTileScript::StopListening(bool, const Value&)
{
    ICMultiplayerEvent::ContextualNudgeCallback -= Bind(this, &RBELeaderboardTileScript::OnNudged);
    nudgeBell->GetComponent<Animator>()->SetTrigger(ContextualNudgeAnimSmb::STOP_ANIM);
}
void RBELeaderboardTileScript::OnDisabled()
{
    ICMultiplayerEvent::ContextualNudgeCallback -= Bind(this, &RBELeaderboardTileScript::OnNudged);
}

void RBELeaderboardTileScript::SetDataAfterSend(const std::string& userId, uint32_t coolDownEnd)
{
    if (const Ref<RBELeaderboardController_R44> board = UIManager::Instance()->TryGetScreen<RBELeaderboardController_R44>())
        board->SetNudgeCoolDown(userId, coolDownEnd);
    if (!m_line.entry || m_line.entry->UserID != userId) return;
    m_line.entry->ContextualCoolDown = coolDownEnd;
    DrawBell();
}
