#include "superstars/mentors/PostMatchMentorRevealItem.h"

#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/results/PostMatchController_r16.h"
#include "core/commands/Steps.h"
#include "core/OptionalFields.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Instantiate.h"
#include "superstars/mentors/PostMatchSummaryMentorBonusR49.h"

using namespace Commands::Steps;

DESCRIBE(PostMatchMentorRevealItem)
{
    FIELDS(overlayPrefab)
    OPTIONAL_FIELDS(notorietyIcon, warScoreIcon)
}

Ptr<PostMatchRevealCommand> PostMatchMentorRevealItem::Create(PostMatchController_r16& controller)
{
    const auto reveal = New<PostMatchRevealCommand>();
    if (!controller.HasMentorBonus()) return reveal;
    const Ref<PostMatchController_r16> panel = &controller;
    reveal->Add(InOrder({Play(controller.isVictory ? controller.victoryReShowTween : controller.defeatReShowTween),
        Act(Bind(this,
            [panel](PostMatchMentorRevealItem& self) {
                if (panel) self.ShowOverlay(*panel);
            })),
        Wait(PostMatchSummaryMentorBonusR49::kSeconds)}));
    return reveal;
}

void PostMatchMentorRevealItem::ShowOverlay(PostMatchController_r16& controller)
{
    if (controller.isPlayingMentorBonusAnimation) return; // who skips comes here twice
    const GameStateData& state = PlayerInfoScript::State();
    const Ptr<Sprite> scoreIcon = state.IsPVP ? notorietyIcon : state.IsFactionFeud ? warScoreIcon : nullptr;
    const Ref<SceneObject> overlay = Instantiate(overlayPrefab, &GetObject());
    overlay->SetActive(true);
    overlay->GetComponent<PostMatchSummaryMentorBonusR49>()->SetData(controller, scoreIcon, /*overlay=*/true);
}
