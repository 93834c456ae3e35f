#include "battle/board/UITextFly_R33.h"

#include "battle/rules/Enums.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Text.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(UITextFly_R33) { FIELDS(txtAmount, tweenPlayer, tweenOpponent) }

static Color ColorOf(GemType type)
{
    switch (type) {
    case GemType::Black: return {0.5f, 0.5f, 0.5f, 1};
    case GemType::Red: return {1, 0, 0, 1};
    case GemType::Blue: return Color::FromBytes(12, 202, 255, 255);
    case GemType::Green: return Color::FromBytes(104, 255, 0, 255);
    case GemType::Yellow: return Color::FromBytes(255, 235, 4, 255);
    case GemType::Purple: return Color::FromBytes(226, 90, 255, 255);
    default: return {};
    }
}

void UITextFly_R33::Populate(int playerType, GemType gemType, int amount)
{
    if (txtAmount) {
        txtAmount->SetColor(ColorOf(gemType));
        txtAmount->SetText((amount >= 1 ? "+" : "-") + Grouped(std::abs(amount)));
    }
    PlayTween(playerType == 0 ? tweenPlayer : tweenOpponent);
    constexpr float kSeconds = 0.8f;
    DestroySoon(&GetObject(), kSeconds);
}
