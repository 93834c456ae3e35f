// FactionManager: how outings look.
#include "app/assets/ZQXResourceManager.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "factions/expeditions/FactionMissionsData.h"
#include "factions/headquarters/FactionManager.h"

#include <algorithm>

Color FactionManager::GetColor(const Ptr<FactionMissionsData>& mission)
{
    static constexpr Color kByRarity[] = {Color::FromBytes(0x8F, 0xA3, 0xCC), Color::FromBytes(0x8F, 0xB4, 0xFF),
        Color::FromBytes(0xC5, 0x8B, 0xFF), Color::FromBytes(0xFF, 0xD0, 0x60)};
    return kByRarity[mission ? int(mission->MissionRarity) : 0];
}

void FactionManager::LoadMissionTypeImageInfo(const Ptr<FactionMissionsData>& mission, const Ref<Image>& icon, const Ref<Image>& glow,
    const Ref<Image>& frame, const Ref<Image>& ground)
{
    if (!mission) return;
    const Color color = GetColor(mission);
    if (icon) ZQXResourceManager::LoadOnDemandLooseTextureToImage(mission->iconTexture(), icon);
    if (glow) glow->SetColor(color.WithAlpha(0.45f));
    if (frame) frame->SetColor(color);
    if (ground) ground->SetColor(color.WithAlpha(0.14f));
}

Ptr<Sprite> FactionManager::GetBonusObjectiveRewardSprite(int rewardType, int tier)
{
    static constexpr const char* kCoins[] = {"UI/Currency/Faction", "UI/Faction/Coins2", "UI/Faction/Coins3", "UI/Faction/Coins4"};
    return ZQXResourceManager::LoadResource<Sprite>(rewardType ? "Shapes/Gift#FFD060*2" : kCoins[std::clamp(tier - 1, 0, 3)]);
}
