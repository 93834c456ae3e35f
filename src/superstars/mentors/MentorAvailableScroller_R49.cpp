#include "superstars/mentors/MentorAvailableScroller_R49.h"

#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "superstars/mentors/ChangeMentorScreen_R49.h"
#include "superstars/mentors/MentorBonusIcon.h"
#include "superstars/mentors/MentorRows.h"
#include "superstars/mentors/MentorSlotPrematchScreen_R49.h"
#include "superstars/model/Trainer.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/TrainerData.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/TemplateParts.h"

DESCRIBE(MentorAvailableScroller_R49)
{
    FIELDS(m_SuperstarIcon, m_SuperstarName, m_SuperstarTitle, m_MentorSSIcon, m_EquippedStatusText, m_HasMentorSection, m_BonusIcon,
        m_BonusAmountText, m_MentorAvailableStatusText, m_ScrollerController)
    OPTIONAL_FIELDS(m_MentorHasNoEffectToBattleModeBackground, m_SuperStarFrame, m_MentorSSFrameIcon)
}

void MentorAvailableScroller_R49::Populate(const Ptr<WrestlerItem>& wrestler, const Ref<ChangeMentorScreen_R49>& screen)
{
    m_FilledWrestler = wrestler;
    MentorSlotPrematchScreen_R49::PopulateWrestlerIcon(*wrestler, m_SuperstarIcon, m_SuperStarFrame);
    Write(m_SuperstarName, wrestler->Form->Name());
    Write(m_SuperstarTitle, wrestler->Form->Title());

    const bool isUnlocked = wrestler->IsUnlockedMentorFeature();
    m_mentors = TrainerDataManager::Instance().GetAllMentorForPrematch(*wrestler);
    ShowCurrentMentor(isUnlocked, !m_mentors.empty());
    Switch(m_MentorAvailableStatusText, !isUnlocked || m_mentors.empty());
    Write(m_MentorAvailableStatusText,
        ZQXLocalization::Get(isUnlocked ? "!!R49_NO_MENTOR_AVAILABLE" : "!!R49_SUGGEST_UNLOCK_MENTOR_FEATURE"));

    const Ref<MentorAvailableScroller_R49> self = this;
    const auto tapped = [self, screen](const Ref<MentorTitle_R49>& tile) {
        if (self && screen) screen->OnClickMentorTile(self, tile);
    };
    m_ScrollerController->SetData(
        isUnlocked ? MentorCollectionRowData::InPairs(m_mentors, nullptr, tapped) : List<Ptr<MultiViewScrollerData>>());
    m_ScrollerController->Reset(/*keepPosition=*/false);
}

void MentorAvailableScroller_R49::ShowCurrentMentor(bool isUnlocked, bool hasCandidates)
{
    const Ptr<Trainer> mentor = m_FilledWrestler->GetMentor();
    const Ptr<WrestlerItem> wrestler = isUnlocked && mentor ? mentor->wrestler() : nullptr;
    const Ptr<TrainerData> row = wrestler ? TrainerDataManager::Instance().GetMentorData(mentor) : nullptr;
    const bool gains =
        row && TrainerDataManager::CanGainMentorBonus(*m_FilledWrestler, *row, PlayerInfoScript::State().GetCurrentBattleMode());
    Switch(m_HasMentorSection, bool(wrestler));
    Switch(m_MentorHasNoEffectToBattleModeBackground, isUnlocked && !gains && hasCandidates);
    const char* status = !isUnlocked ? "!!R49_NO_MENTOR_SLOT"
                         : !wrestler ? "!!R49_NO_MENTOR_EQUIPPED"
                         : gains     ? "!!BTN_EQUIPPED"
                                     : "!!R49_MENTOR_EQUIPPED_NO_BONUS";
    Write(m_EquippedStatusText, ZQXLocalization::Get(status));
    if (!wrestler) return;
    MentorSlotPrematchScreen_R49::PopulateWrestlerIcon(*wrestler, m_MentorSSIcon, m_MentorSSFrameIcon);
    m_BonusIcon->Show(row);
    Write(m_BonusAmountText, row ? MentorBonusIcon::AmountOf(*row) : "");
}

Ptr<MentorItemData> MentorAvailableScroller_R49::FindMentor(std::string_view groupID) const
{
    const int place = m_mentors.FindIndex([&](const auto& mentor) { return mentor->wrestler->Form->GroupID() == groupID; });
    return place < 0 ? nullptr : m_mentors[place];
}
bool MentorAvailableScroller_R49::Concerns(std::string_view groupID) const
{
    return m_FilledWrestler->Form->GroupID() == groupID || FindMentor(groupID);
}

void MentorAvailableScroller_R49::SetSelected(const Ptr<MentorItemData>& mentor)
{
    for (const Ptr<MentorItemData>& each : m_mentors) each->IsSelected = each == mentor;
    MentorCollectionRow_R49::InEach(*m_ScrollerController, &MentorCollectionRow_R49::UpdateUI);
}
void MentorAvailableScroller_R49::PlayEquipVFX()
{
    MentorCollectionRow_R49::InEach(*m_ScrollerController, &MentorCollectionRow_R49::PlayEquipVFX);
}
