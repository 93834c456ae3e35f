#include "superstars/trainers/RosterSuperstarTrainersGemStatAnim.h"

#include "battle/rules/Enums.h"
#include "core/OptionalFields.h"
#include "engine/core/Random.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "superstars/trainers/RosterSuperstarTrainersSelectController.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(RosterSuperstarTrainersGemStatAnim)
{
    FIELDS(val_NewValue, IncreaseStatTween, DecreaseStatTween)
    OPTIONAL_FIELDS(GemImage, GlowImage)
}

static GemType ColorOf(WrestlerStat stat)
{
    for (GemType color : kColors)
        if (StatOfColor(color) == stat) return color;
    return GemType::None;
}

void RosterSuperstarTrainersGemStatAnim::Populate(WrestlerStat stat, const std::string& text, bool rises)
{
    if (const Ref<SharedSpritesHolder> sprites = SharedSpritesHolder::Instance()) {
        if (GemImage) GemImage->SetSprite(sprites->GetGemSprite(ColorOf(stat)));
        if (GlowImage) GlowImage->SetColor(sprites->GetGemColor(ColorOf(stat)));
    }
    Switch(GlowImage, rises);
    Write(val_NewValue, text);
    StartRoutine(Play(rises));
}

Routine RosterSuperstarTrainersGemStatAnim::Play(bool rises)
{
    while (UIManager::Instance()->TryGetScreen<RosterSuperstarTrainersSelectController>()) co_await Seconds(0.05);
    co_await Seconds(0.25);
    co_await Seconds(double(Random::Between(0.03f, 0.3f))); // not all at once
    PlayTween(rises ? IncreaseStatTween : DecreaseStatTween);
}
