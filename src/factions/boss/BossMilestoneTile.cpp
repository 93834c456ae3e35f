#include "factions/boss/BossMilestoneTile.h"

#include "core/ZQXLocalization.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "ui/TemplateParts.h"

DESCRIBE(BossMilestoneTile) { FIELDS(pointSection, mark, pointText, bonusText) }

Ref<BossMilestoneTile> BossMilestoneTile::Make(const Ref<BossMilestoneTile>& prefab, const Ref<SceneObject>& way, float place)
{
    const Ref<BossMilestoneTile> tile = Instantiate(&prefab->GetObject(), way)->GetComponent<BossMilestoneTile>();
    RectTransform& rect = *tile->GetComponent<RectTransform>();
    rect.SetAnchors({place, 0.5f}, {place, 0.5f});
    rect.SetAnchoredPosition({});
    return tile;
}

void BossMilestoneTile::Populate(int point, const std::string& bonus)
{
    Write(pointText, ZQXLocalization::GetFormattedNumber(point));
    Write(bonusText, bonus);
}

void BossMilestoneTile::SetLook(Look look)
{
    constexpr Color kAhead = Color::FromBytes(255, 255, 255), kReached = Color::FromBytes(127, 232, 150),
                    kOver = Color::FromBytes(169, 184, 214);
    Switch(mark, look != Look::Ahead);
    bonusText->SetColor(look == Look::Ahead ? kAhead : look == Look::Reached ? kReached : kOver);
}
