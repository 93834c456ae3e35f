#include "superstars/mentors/MentorSlotPrematchScreen_R49.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "superstars/mentors/ChangeMentorScreen_R49.h"
#include "superstars/mentors/MentorBonusIcon.h"
#include "superstars/model/Trainer.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/TrainerData.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(MentorSlotPrematchScreen_R49)
{
    FIELDS(m_HasBonusSection, m_NoBonusSection, m_MentorIcon, m_BonusIcon, m_BonusAmount)
    OPTIONAL_FIELDS(m_Background, m_MentorFrameIcon)
    BUTTONS(OnClick)
}

void MentorSlotPrematchScreen_R49::SetActiveParentState(bool hasBonus, bool isHinting)
{
    Switch(m_Background, hasBonus || isHinting);
    Switch(m_HasBonusSection, hasBonus);
    Switch(m_NoBonusSection, isHinting);
}

void MentorSlotPrematchScreen_R49::UpdateUI(const Ptr<WrestlerItem>& target, const List<Ptr<WrestlerItem>>& lineup)
{
    if (!target || !target->Form || !target->IsUnlockedMentorFeature()) return SetActiveParentState(false, false);
    TrainerDataManager& table = TrainerDataManager::Instance();
    const Ptr<Trainer> mentor = target->GetMentor();
    const Ptr<TrainerData> row = mentor ? table.GetMentorData(mentor) : nullptr;
    const bool gains = row && TrainerDataManager::CanGainMentorBonus(*target, *row, PlayerInfoScript::State().GetCurrentBattleMode());
    const bool couldGain = !gains && !hideIfNoMentorEquipped && table.HaveEligibleMentorForPrematch(*target, lineup);
    SetActiveParentState(gains, couldGain);
    if (!gains) return;
    if (const Ptr<WrestlerItem> wrestler = mentor->wrestler()) PopulateWrestlerIcon(*wrestler, m_MentorIcon, m_MentorFrameIcon);
    m_BonusIcon->Show(row);
    Write(m_BonusAmount, MentorBonusIcon::AmountOf(*row));
}

bool MentorSlotPrematchScreen_R49::IsShowingMentorWarning() const { return m_NoBonusSection && m_NoBonusSection->IsActive(); }

void MentorSlotPrematchScreen_R49::PopulateWrestlerIcon(const WrestlerItem& wrestler, const Ref<Image>& portrait, const Ref<Image>& frame)
{
    ZQXResourceManager::LoadOnDemandLooseTextureToImage(wrestler.PortraitTextureODL(), portrait);
    if (const Ref<SharedSpritesHolder> sprites = SharedSpritesHolder::Instance(); sprites && frame)
        frame->SetSprite(sprites->GetWrestlerTileFrameSprite(wrestler.Form->Tier()));
}

void MentorSlotPrematchScreen_R49::OnClick()
{
    if (!clickable) return;
    if (!baseWrestlerItem) return ChangeMentorScreen_R49::Show();
    UIManager::Instance()->QueuePush(
        "fe_change_mentor_screen_r49", New<ScreenInfo>(ScreenInfo{{"wrestlers", List<Ptr<WrestlerItem>>{baseWrestlerItem}}}));
}
