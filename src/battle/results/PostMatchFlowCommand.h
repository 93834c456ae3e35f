#pragma once
#include "battle/results/PostMatchRevealCommand.h"
#include "engine/core/Enum.h"
#include "engine/core/Ref.h"

class PostMatchController_r16;

// The presentation after a match, by its mode and outcome.
ENUM(PostMatchFlow, None = 0, PostMatchTheRoadVictoryFLow, PostMatchTheRoadDefeatFlow, PostMatchVSVictoryFlow, PostMatchVSDefeatFlow,
    PostMatchFightCardVictoryFlow, PostMatchFightCardDefeatFlow, PostMatchFactionFeudVictoryFlow, PostMatchFactionFeudDefeatFlow,
    InvasionPostMatchVictoryFlow_r28, InvasionPostMatchDefeatFlow_r28, PostMatchTicketedEventVictoryFlow, PostMatchTicketedEventDefeatFlow,
    PostMatchFactionBossVictoryFlow_R53, PostMatchFactionBossDefeatFlow_R53)

// Plays reveals one after the other: the opening, rewards, and the summary as the last.
class PostMatchFlowCommand : public Commands::RevealFlow {
public:
    PostMatchFlowCommand(PostMatchController_r16& controller, List<Ptr<PostMatchRevealCommand>> reveals);
    static Ptr<PostMatchFlowCommand> Make(PostMatchFlow flow, PostMatchController_r16& controller);

    Event<> hideAllButtons; // in place of showSummaryButtons, when a mentor's bonus is shown first

private:
    void AnnounceSummary() override;

    Ref<PostMatchController_r16> m_controller;
};
