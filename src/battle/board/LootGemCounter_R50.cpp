#include "battle/board/LootGemCounter_R50.h"

#include "battle/board/LootGemIcon_R50.h"
#include "battle/results/RewardManager.h"
#include "battle/session/LKGame_R50.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(LootGemCounter_R50)
{
    FIELDS(lootGemIcons, mainLootGemIcon, counterLabel, lootIcon, countGlow)
    OPTIONAL_FIELDS(goldLootSprite)
}

static bool HasTeam(int team) { return LKGame_R50::HasInstance() && team >= 0 && team < LKGame_R50::Instance()->Teams.Count(); }

int LootGemCounter_R50::GetEarnedLootCountForTeam(int team)
{
    return HasTeam(team) ? GetEarnedLootCountForNumDestroyedLootGems(LKGame_R50::Instance()->Teams[size_t(team)].lootGemCount) : 0;
}

int LootGemCounter_R50::GetEarnedLootCountForNumDestroyedLootGems(int gems)
{
    if (!HasTeam(0)) return 0;
    return int(std::ranges::count_if(RewardManager::GetListOfRequiredGemCount(), [&](int needed) { return needed > 0 && needed <= gems; }));
}

void LootGemCounter_R50::OnCreated()
{
    Singleton::OnCreated();
    for (int i = 0; i < lootGemIcons.Count(); ++i)
        if (lootGemIcons[size_t(i)]) lootGemIcons[size_t(i)]->Init(i);
    const Ref<SharedSpritesHolder> holder = SharedSpritesHolder::Instance();
    if (holder && holder->GoldLootIcon) goldLootSprite = holder->GoldLootIcon;
}

// For the next box; the last one stays.
static int NeededGems()
{
    return RewardManager::GetListOfRequiredGemCount()[size_t(std::min(LootGemCounter_R50::GetEarnedLootCount(), 2))];
}

void LootGemCounter_R50::OnLootGemCountUpdate(int count)
{
    m_count = count;
    const int earned = GetEarnedLootCount();
    if (earned >= 2 && goldLootSprite)
        for (const Ref<Image>& image : {lootIcon, countGlow})
            if (image) image->SetSprite(goldLootSprite);
    const bool hasAll = earned >= 2 && count >= NeededGems();
    Write(counterLabel, hasAll ? ZQXLocalization::Get("!!MAX") : Grouped(count) + "/" + Grouped(NeededGems()));
}

Ref<LootGemIcon_R50> LootGemCounter_R50::GetNextLootGemTarget(int) const { return HasTeam(0) ? mainLootGemIcon : nullptr; }

bool LootGemCounter_R50::IsAlmostEnoughLootGem() const { return HasTeam(0) && counterLabel && NeededGems() - m_count == 1; }

void LootGemCounter_R50::ShowFixLabel()
{
    if (!counterLabel) return;
    const std::string text = counterLabel->GetText();
    counterLabel->SetText("");
    counterLabel->SetText(text);
}
