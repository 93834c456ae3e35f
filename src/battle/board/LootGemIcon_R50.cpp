#include "battle/board/LootGemIcon_R50.h"

#include "battle/results/RewardManager.h"
#include "battle/session/LKGame_R50.h"
#include "engine/ui/Image.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(LootGemIcon_R50) { FIELDS(background, check, checkTween) }

void LootGemIcon_R50::Init(int index)
{
    m_index = index;
    Switch(check, false);
}

void LootGemIcon_R50::OnFrame()
{
    const Ref<LKGame_R50> battle = LKGame_R50::Instance();
    const List<int> needed = RewardManager::GetListOfRequiredGemCount();
    if (m_isChecked || !battle || battle->Teams.empty() || m_index < 0 || m_index >= needed.Count()) return;
    const int gems = needed[size_t(m_index)];
    if (gems < 1 || battle->Teams[0].displayedLootGemCount < gems) return;
    m_isChecked = true;
    PlayTween(checkTween);
}
