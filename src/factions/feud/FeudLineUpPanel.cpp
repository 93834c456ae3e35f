#include "factions/feud/FeudLineUpPanel.h"

#include "app/profile/PlayerInfoScript.h"
#include "core/Follow.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "factions/feud/FactionFeudData.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/feud/FactionFeudMember.h"
#include "factions/members/AllianceUserData.h"
#include "social/PlayerFace.h"
#include "ui/TemplateParts.h"

DESCRIBE(FeudLineUpPanel) { FIELDS(memberName, score, facts, lastOnline, timerTitle, timer, face, buttons, saveButton) }

void FeudLineUpPanel::OnEnabled() { EverySecond(this, &FeudLineUpPanel::ShowTime); }

// Of rivals the game knows only those who fight for them.
static std::string DescribeMember(const FactionFeudMember& member)
{
    const std::string fit = ZQXLocalization::Fill("!!FF_MEMBER_FIT", member.GetUninjuredWrestlerCount(), member.GetTotalWrestlerCount());
    if (!member.data) return fit;
    const std::string role = member.data->GetRoleName();
    const int level = member.data->PlayerLevel;
    return (level > 0 ? ZQXLocalization::Fill("!!FF_MEMBER_FACTS", role, level) : role) + " - " + fit;
}

void FeudLineUpPanel::Show(const FactionFeudMember& member, int64_t warScore)
{
    memberName->SetText(Text::Literal(member.name));
    score->SetText(ZQXLocalization::GetFormattedNumber(warScore));
    facts->SetText(DescribeMember(member));
    lastOnline->SetText(member.GetLastOnline());
    PlayerFace::Show(face, member.ID);
}

void FeudLineUpPanel::ShowButtons(bool canEdit, bool canSave)
{
    Switch(buttons, canEdit);
    saveButton->SetInteractable(canSave);
}

void FeudLineUpPanel::ShowTime()
{
    const Ptr<FactionFeudData>& feud = FactionFeudManager::Instance()->curFactionFeud;
    if (!feud) return;
    const int64_t now = TFUtils::EpochTime(), untilStart = feud->startTime - now, untilEnd = feud->endTime - now;
    timerTitle->SetText(ZQXLocalization::Get(untilStart > 0 ? "!!STARTS_IN" : "!!FF_TIME_LEFT"));
    timer->SetText(PlayerInfoScript::BuildSeasonDaysString(std::max<int64_t>(untilStart > 0 ? untilStart : untilEnd, 0)));
}
