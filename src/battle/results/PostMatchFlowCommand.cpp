#include "battle/results/PostMatchFlowCommand.h"

#include "battle/results/PostMatchController_r16.h"

using enum PostMatchFlow;

// The reveals between the opening and the summary, by their classes. One that no template holds is left out.
struct FlowRow {
    PostMatchFlow flow;
    std::initializer_list<std::string_view> reveals;
};
static const FlowRow kFlows[] = {
    {PostMatchTheRoadVictoryFLow, {"PostMatchSingleItem", "PostMatchCSSRewardItem", "PostMatchLootBoxes", "PostMatchXP"}},
    {PostMatchTheRoadDefeatFlow, {}},
    {PostMatchVSVictoryFlow, {"PostMatchSingleItem", "PostMatchCSSRewardItem", "PostMatchVSC", "PostMatchLootBoxes", "PostMatchXP"}},
    {PostMatchVSDefeatFlow, {"PostMatchSingleItem"}},
    {PostMatchFightCardVictoryFlow, {"PostMatchSingleItem", "PostMatchCSSRewardItem", "PostMatchLootBoxes", "PostMatchXP"}},
    {PostMatchFightCardDefeatFlow, {}},
    {PostMatchFactionFeudVictoryFlow, {"PostMatchSingleItem", "PostMatchCSSRewardItem", "PostMatchLootBoxes", "PostMatchXP"}},
    {PostMatchFactionFeudDefeatFlow, {"PostMatchSingleItem"}},
    {InvasionPostMatchVictoryFlow_r28, {"PostMatchSingleItem", "PostMatchLootBoxes", "PostMatchXP"}},
    {InvasionPostMatchDefeatFlow_r28, {"PostMatchSingleItem"}},
    {PostMatchTicketedEventVictoryFlow, {"PostMatchBattleCurrency_R46"}},
    {PostMatchTicketedEventDefeatFlow, {"PostMatchBattleCurrency_R46"}},
    {PostMatchFactionBossVictoryFlow_R53, {"PostMatchOneTimeReward_R46", "PostMatchFactionMateBonus_R53", "PostMatchCSSRewardItem"}},
    {PostMatchFactionBossDefeatFlow_R53, {}},
};

Ptr<PostMatchFlowCommand> PostMatchFlowCommand::Make(PostMatchFlow flow, PostMatchController_r16& controller)
{
    if (flow == PostMatchVSVictoryFlow) controller.SetPVPStackCount();
    List<Ptr<PostMatchRevealCommand>> reveals = {controller.CreateInitialReveal()};
    for (const FlowRow& row : kFlows)
        if (row.flow == flow)
            for (const std::string_view reveal : row.reveals) reveals.Add(controller.CreateReveal(reveal));
    reveals.Add(controller.CreateReveal("PostMatchSummary"));
    return New<PostMatchFlowCommand>(controller, std::move(reveals));
}

PostMatchFlowCommand::PostMatchFlowCommand(PostMatchController_r16& controller, List<Ptr<PostMatchRevealCommand>> reveals)
    : RevealFlow(std::move(reveals)), m_controller(&controller)
{
}

void PostMatchFlowCommand::AnnounceSummary()
{
    if (!showSummaryButtons.HasListeners()) return;
    if (m_controller && m_controller->HasMentorBonus()) hideAllButtons();
    else showSummaryButtons();
}
