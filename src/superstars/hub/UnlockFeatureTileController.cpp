#include "superstars/hub/UnlockFeatureTileController.h"

#include "core/OptionalFields.h"
#include "engine/audio/AudioClip.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "superstars/hub/EnhanceInfo.h"
#include "ui/PlaySound.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(UnlockFeatureTileController)
{
    FIELDS(Stack, goStack, Icon)
    OPTIONAL_FIELDS(showEvoTween)
    BUTTONS(OnClick)
}

List<Ref<UnlockFeatureTileController>> UnlockFeatureTileController::MakeTiles(
    const List<Ptr<EnhanceInfo>>& list, const Ref<SceneObject>& tilePrefab, const Ref<SceneObject>& parent, const Callback<>& onClick)
{
    Map<Ptr<Sprite>, int> counts; // in the order of the list
    for (const Ptr<EnhanceInfo>& info : list) {
        int& count = counts.Make(info->IconSprite);
        count = info->Type == EnhanceInfo::InfoType::NewTrainerSkill ? info->BadgeCount : count + 1;
    }
    List<Ref<UnlockFeatureTileController>> tiles;
    for (const auto& [icon, count] : counts) {
        const Ref<UnlockFeatureTileController> tile = Instantiate(tilePrefab, parent)->GetComponent<UnlockFeatureTileController>();
        tile->Populate(icon, count, onClick);
        tiles.Add(tile);
    }
    return tiles;
}

void UnlockFeatureTileController::Populate(const Ptr<Sprite>& icon, int count, Callback<> onClick)
{
    Icon->SetSprite(icon);
    Switch(Icon, bool(icon));
    Switch(goStack, count > 1);
    Write(Stack, Grouped(count));
    mOnClick = std::move(onClick);
}

void UnlockFeatureTileController::OnClick()
{
    if (!mOnClick) return;
    const Callback<> call = mOnClick; // it may destroy this tile
    call();
}

void UnlockFeatureTileController::ShowForEvo() { PlayTween(showEvoTween); }
