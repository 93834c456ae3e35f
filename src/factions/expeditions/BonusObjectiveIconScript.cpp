#include "factions/expeditions/BonusObjectiveIconScript.h"

#include "app/assets/ZQXResourceManager.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "superstars/rows/EraAndStableData.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/TemplateParts.h"

DESCRIBE(BonusObjectiveIconScript)
{
    FIELDS(sumTalentObject, superStarObject, joinToEarnObject, talentObject, rarityObject, wrestlerIcon, eraAndClass, talentText)
    FIELDS(noReqImage, rarityStarsSprite, starImages)
}

void BonusObjectiveIconScript::ShowKind(const Ref<SceneObject>& kind)
{
    for (const Ref<SceneObject>& each : {sumTalentObject, superStarObject, joinToEarnObject}) Switch(each, each == kind);
}
void BonusObjectiveIconScript::SetNUMRequire()
{
    ShowKind(superStarObject);
    SetWrestlerIcon(nullptr);
    Switch(eraAndClass, false);
    Switch(talentObject, false);
    Switch(rarityObject, false);
}

void BonusObjectiveIconScript::SetWrestlerIcon(const Ptr<WrestlerData>& superstar)
{
    if (!wrestlerIcon) return;
    if (!superstar) return wrestlerIcon->SetSprite(noReqImage);
    const Ref<SharedSpritesHolder> shared = SharedSpritesHolder::Instance();
    if (const Ptr<Sprite> portrait = shared ? shared->GetWrestlerPortrait(*superstar) : nullptr) return wrestlerIcon->SetSprite(portrait);
    ZQXResourceManager::LoadOnDemandLooseTextureToImage(superstar->PortraitTextureODL(), wrestlerIcon);
}

void BonusObjectiveIconScript::SetGroup(const Ptr<EraAndStableData>& group)
{
    Switch(eraAndClass, bool(group));
    if (!group || !eraAndClass) return;
    const std::string path(group->LogoTexture());
    if (const Ptr<Sprite> logo = ZQXResourceManager::LoadResource<Sprite>(path)) return eraAndClass->SetSprite(logo);
    ZQXResourceManager::LoadOnDemandLooseTextureToImage(path, eraAndClass);
}

void BonusObjectiveIconScript::SetTalent(const std::string& talent)
{
    Switch(talentObject, true);
    Write(talentText, talent);
}
void BonusObjectiveIconScript::SetRarity(int stars, WrestlerTier tier)
{
    Switch(rarityObject, true);
    for (int i = 0; i < starImages.Count(); ++i) {
        Switch(starImages[size_t(i)], i < stars);
        if (size_t(tier) < rarityStarsSprite.size()) starImages[size_t(i)]->SetSprite(rarityStarsSprite[size_t(tier)]);
    }
}
