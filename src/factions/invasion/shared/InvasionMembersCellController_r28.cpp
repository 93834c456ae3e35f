#include "factions/invasion/shared/InvasionMembersCellController_r28.h"

#include "core/EngineUtils.h"
#include "core/InputLock.h"
#include "core/OptionalFields.h"
#include "engine/audio/AudioSource.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "factions/invasion/FactionInvasionManager_R28.h"
#include "factions/invasion/InvasionTeam_r28.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(InvasionMembersCellController_r28)
{
    TEMPLATE("Prefabs/frontEnd_invasion_member_cell_r28");
    FIELDS(numberText, nameText, levelText, pvpTrophyText, talentScoreText, factionNameText, leaderImage, youImage, rowBackground)
    FIELDS(ownBackground, pvpTrophyObject, backgroundSprites, actionPopup, closeButton)
    OPTIONAL_FIELDS(promoteEffect, joinEffect, joinEffectDuration, joinTween, kickTween, promoteSound, fontJapaneseKorean)
    BUTTONS(OnTappedCell, OnTappedView, OnTappedManage, CloseActionPopup)
}

void InvasionMembersCellController_r28::Populate(const Ptr<MembersCell>& row, const Ptr<InvasionTeamMember_r28>& own)
{
    const InvasionTeamMember_r28& member = *row->Member;
    m_member = row->Member;
    m_own = own;
    m_rank = row->Rank;
    GetTransform().SetLocalScale({1, 1, 1});
    Write(numberText, Grouped(row->Rank));
    HandleUsername(member.Name);
    Write(levelText, Grouped(member.Level));
    Write(pvpTrophyText, Grouped(member.PvpElo));
    Write(talentScoreText, EngineUtils::FormatTruncateLargeNum(member.TalentScore));

    const bool namesFaction = row->useDarkTheme && member.FactionName.find("No-Syndicate") == std::string::npos; // in none
    Write(factionNameText, namesFaction ? Text::Literal(member.FactionName) : "");
    Switch(pvpTrophyObject, !namesFaction);
    if (backgroundSprites.size() > 1) rowBackground->SetSprite(backgroundSprites[row->useDarkTheme]);
    Switch(leaderImage, member.IsLeader);
    Switch(youImage, member.IsYou);
    Switch(ownBackground, member.IsYou);
    Switch(promoteEffect, false);
    if (kickTween && !kickTween->AnyTweenPlaying()) kickTween->ResetToBeginning(); // it has shown somebody who went
}

void InvasionMembersCellController_r28::HandleUsername(const std::string& name)
{
    Write(nameText, Text::Literal(name));
    if (!fontJapaneseKorean) return;
    if (!m_usualFont) m_usualFont = nameText->GetFont();
    nameText->SetFont(FactionInvasionManager_R28::IsKoreanOrJapaneseCharacter(name) ? fontJapaneseKorean : m_usualFont);
}

// ---- Taps

void InvasionMembersCellController_r28::OnTappedCell()
{
    cellTapped();
    const bool manages = m_own && m_own->IsLeader && FactionInvasionManager_R28::CurrentPhase() == InvasionPhase::Preparation &&
                         m_own->PlayerId != m_member->PlayerId && m_own->TeamId == m_member->TeamId;
    if (manages) OpenActionPopup();
    else OnTappedView();
}
void InvasionMembersCellController_r28::OnTappedView()
{
    CloseActionPopup();
    view(m_member);
}
void InvasionMembersCellController_r28::OnTappedManage()
{
    CloseActionPopup();
    manage(m_member, m_rank);
}

void InvasionMembersCellController_r28::OpenActionPopup()
{
    if (!m_popupPlace) m_popupPlace = actionPopup->GetTransform().GetLocalPosition();
    Switch(actionPopup, true);
    if (m_spawnPoint) actionPopup->SetParent(m_spawnPoint);
    actionPopup->GetTransform().SetLocalScale({1, 1, 1});
}
void InvasionMembersCellController_r28::CloseActionPopup()
{
    Switch(actionPopup, false);
    if (!m_popupPlace) return; // it has never been open
    actionPopup->SetParent(&GetObject());
    actionPopup->GetTransform().SetLocalPosition(*m_popupPlace);
}
void InvasionMembersCellController_r28::ExpandCloseButtonSize(const RectTransform& area)
{
    closeButton->SetSize(area.GetSize());
    closeButton->SetAnchoredPosition({});
}

// ---- Effects

void InvasionMembersCellController_r28::RunPromotedVFX()
{
    Switch(promoteEffect, true);
    if (promoteSound) promoteSound->Play();
}
void InvasionMembersCellController_r28::RunJoinTeamVFX(Callback<> done) { StartRoutine(PlayJoined(std::move(done))); }
Routine InvasionMembersCellController_r28::PlayJoined(Callback<> done)
{
    co_await PlayToEnd(joinTween);
    if (joinEffect) {
        const InputLock::Hold lock;
        joinEffect->SetActive(true);
        co_await RealSeconds(joinEffectDuration);
        joinEffect->SetActive(false);
    }
    done();
}
void InvasionMembersCellController_r28::RunKickPlayerVFX(Callback<> done)
{
    if (kickTween) kickTween->PlayWithCallback([done = std::move(done)] { done(); }, /*playSounds=*/false);
    else done();
}
void InvasionMembersCellController_r28::OnDisabled() { Switch(joinEffect, false); }
