#include "superstars/mentors/MentorTitle_R49.h"

#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/rules/BuffData.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/animation/Animator.h"
#include "engine/core/Text.h"
#include "engine/render/Material.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "superstars/mentors/MentorBonusIcon.h"
#include "superstars/model/MentorItemData.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/recruit/RecruitOffers.h"
#include "superstars/recruit/WrestlerRecruitSceneLoader.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/TrainerData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "superstars/trainers/EntouragePreview.h"
#include "superstars/trainers/GlobalMentorDeeplinkData.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(MentorTitle_R49)
{
    FIELDS(mTile, lbBuff, buffIcon, getButton, findGroup, avaiableGroup, avaiableText, selectedGroup, currentGroup)
    OPTIONAL_FIELDS(mentorName, lbTraining, iconGem, equipedBeltGroup, inuseBadgeGroup, breakBadgeGroup, animator)
    BUTTONS(OnClickTile, OnClickFind, OnClickViewButton, OnClickGetNow)
}

// What he makes better besides his bonus: by this, mentors of equal bonuses differ.
static std::string TrainingOf(const MentorItemData& mentor)
{
    const std::string bonus = mentor.trainerData ? New<BuffData>(*mentor.trainerData)->Desc : "";
    List<std::string> lines;
    for (const Ptr<BuffData>& buff : EntouragePreview::BuffsOf({mentor.wrestler}))
        if (buff->Desc != bonus) lines.Add(buff->Desc);
    return JoinTexts(lines, "\n");
}

void MentorTitle_R49::Populate(const Ptr<MentorItemData>& mentor, Callback<> recruited, TileCallback selected)
{
    m_mentor = mentor;
    RecruitedCallBack = std::move(recruited);
    m_OnClickTileAction = std::move(selected);
    if (!mMatGrayscale) {
        mMatGrayscale = New<Material>();
        mMatGrayscale->SetFloat("_Saturation", 0.3f);
    }
    const WrestlerItem& wrestler = *mentor->wrestler;
    const bool isOwned = mentor->mentorState != MentorState::NotAvailable;
    mTile->TileMode = WrestlerTileMode::RosterInventoryGreyedout;
    mTile->Populate(mentor->wrestler);
    mTile->SetWrestlerPortraitSaturation(isOwned || mentor->canRecruitSS ? nullptr : mMatGrayscale);
    mTile->SetActiveShardProgress(!isOwned);
    mTile->SetTalentGroup(isOwned);
    mTile->SetButtonInteractability(false);
    Write(mentorName, wrestler.Form->Name());
    Switch(equipedBeltGroup, wrestler.HasBonusSlot());
    Write(lbBuff, MentorBonusIcon::AmountOf(*mentor));
    lbBuff->SetColor(isOwned ? Color::FromBytes(255, 208, 96) : Color::FromBytes(174, 189, 218));
    buffIcon->Show(mentor->trainerData);
    Write(lbTraining, TrainingOf(*mentor));

    const GemType gem = mentor->trainerData ? mentor->trainerData->classGemType() : GemType::Rainbow; // whom he can mentor
    const Ref<SharedSpritesHolder> sprites = SharedSpritesHolder::Instance();
    const Ptr<Sprite> picture = sprites && gem != GemType::Rainbow ? sprites->GetClassGemSprite(gem) : nullptr;
    Switch(iconGem, bool(picture));
    if (iconGem && picture) iconGem->SetSprite(picture);
    UpdateStatusButton();
}

void MentorTitle_R49::UpdateStatusButton()
{
    const MentorItemData& mentor = *m_mentor;
    const int freePlaces = mentor.wrestler->AvailableESSlot();
    const bool isFree = mentor.mentorState == MentorState::Available, isPicked = isFree && mentor.IsSelected;
    Switch(currentGroup, mentor.mentorState == MentorState::Current);
    Switch(getButton, mentor.mentorState == MentorState::NotAvailable && mentor.canRecruitSS);
    Switch(findGroup, mentor.mentorState == MentorState::NotAvailable && !mentor.canRecruitSS);
    Switch(selectedGroup, isPicked);
    Switch(breakBadgeGroup, isPicked && freePlaces < 1); // another contract of his would end
    Switch(inuseBadgeGroup, mentor.mentorState == MentorState::Current || (isFree && mentor.IsInUse() && !(isPicked && freePlaces < 1)));
    Switch(avaiableGroup, isFree && !isPicked);
    Write(avaiableText, ZQXLocalization::Fill("!!R49_MENTOR_TITLE_AVAILABLE", freePlaces));
    if (avaiableText) avaiableText->SetColor(freePlaces < 1 ? Color::FromBytes(255, 149, 153) : Color::FromBytes(63, 191, 111));
}

void MentorTitle_R49::PlayEquipVFX()
{
    if (!m_mentor->IsSelected) return;
    Switch(selectedGroup, false);
    Switch(breakBadgeGroup, false);
    Switch(inuseBadgeGroup, true);
    Switch(currentGroup, true);
    if (animator) animator->Play("AN_EquipMentor");
}

// ---- Taps

void MentorTitle_R49::OnClickTile()
{
    if (m_mentor->mentorState != MentorState::Current) m_OnClickTileAction(this);
    else if (animator) animator->Play("AN_MentorItem_LockShake");
}
void MentorTitle_R49::OnClickFind() { GlobalMentorDeeplinkDataManager::Instance().RedirectToSSSource(m_mentor->wrestler); }
void MentorTitle_R49::OnClickViewButton()
{
    UIManager::Instance()->StartRoutine(GlobalMentorDeeplinkDataManager::CoMoveToSSManageUI(m_mentor->wrestler, /*fromCollection=*/true));
}

void MentorTitle_R49::OnClickGetNow()
{
    const WrestlerData& row = *m_mentor->wrestler->Form;
    LKResourceData& resources = PlayerInfoScript::Resources();
    Ptr<PosterData> poster;
    for (const auto& [held, count] : resources.Posters)
        if (count > 0 && held && held->WrestlerID() == row.ID) poster = held;
    if (!poster) poster = PosterDataManager::Instance().GetPosterThatRecruitWrestler(row.ID);
    if (!poster) return;
    const auto done = [poster](MentorTitle_R49& self, bool success, const Value&) {
        if (!success) return;
        if (const Ptr<WrestlerData> recruit = poster->WrestlerToRecruit()) RegisterRecruitOffers(*recruit);
        WrestlerRecruitSceneLoader::Reveal(poster, /*isTriggerFromOpenGacha=*/false, self.RecruitedCallBack);
    };
    resources.RecruitWrestlerR49(std::string(poster->ID), Bind(this, done), m_mentor->RecruitByShare());
}
