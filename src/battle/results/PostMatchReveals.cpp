// PostMatchController_r16: which reveals there are, and where they come from.
#include "battle/results/PostMatchController_r16.h"

#include "app/assets/ZQXSoundPlayer.h"
#include "battle/results/PostMatchOutcome.h"
#include "battle/results/PostMatchReveal.h"
#include "core/commands/ActionCommand.h"
#include "core/commands/ParallelCommand.h"
#include "core/commands/WaitForEventCommand.h"
#include "engine/scene/Instantiate.h"
#include "ui/stack/UITemplates.h"

using Commands::Command;

DESCRIBE(PostMatchReveal) {}

// Title and outcome; after a victory also the wait for the server's result.
Ptr<PostMatchRevealCommand> PostMatchController_r16::CreateInitialReveal()
{
    List<Ptr<Command>> together = {CreateReveal("PostMatchModeInfo"), CreateReveal("PostMatchOutcome"),
        New<Commands::ActionCommand>(1.5f, Bind(this, &PostMatchController_r16::DestroySS))};
    if (!skipServer && !endMatchResultReceived)
        together.Add(New<Commands::WaitForEventCommand>(
            Bind(this, [](PostMatchController_r16& self, const Callback<>& listener) { self.onMatchResultReceived += listener; }),
            Bind(this, [](PostMatchController_r16& self, const Callback<>& listener) { self.onMatchResultReceived -= listener; })));
    const auto opening = New<PostMatchRevealCommand>();
    opening->Add(New<Commands::ParallelCommand>(std::move(together)));
    return opening;
}

void PostMatchController_r16::Register(SceneObject& root)
{
    for (const Ref<PostMatchReveal>& reveal : root.GetComponentsBelow<PostMatchReveal>(Inactive::Include)) {
        const std::string name(reveal->GetClass().Name());
        if (!reveals.Contains(name)) reveals.Set(name, reveal);
    }
}

// A reveal of a template that is made on demand is built when its turn comes, and inserted behind the step that has made it.
Ptr<PostMatchRevealCommand> PostMatchController_r16::CreateReveal(std::string_view reveal)
{
    if (reveals.empty()) Register(GetObject());
    if (const Ref<PostMatchReveal> known = reveals.Get(reveal)) return known->Create(*this);
    const auto placeholder = New<PostMatchRevealCommand>();
    placeholder->Add(New<Commands::ActionCommand>(
        Bind(this, [name = std::string(reveal)](PostMatchController_r16& self) { self.LoadAndInsert(name); })));
    return placeholder;
}

Ref<SceneObject> PostMatchController_r16::MakeFromTemplate(const std::string& shortName, const Ref<SceneObject>& parent)
{
    const Ref<SceneObject> prefab = UITemplates::GetPrefab(shortName);
    if (!prefab || !parent) return nullptr;
    const Ref<SceneObject> made = Instantiate(prefab, parent);
    Register(*made);
    return made;
}

void PostMatchController_r16::LoadAndInsert(const std::string& reveal)
{
    if (reveal == "PostMatchSummary") {
        if (itemsObj) DestroySoon(std::exchange(itemsObj, nullptr));
        if (!summaryObj) summaryObj = MakeFromTemplate(summaryTemplateName, summaryRoot);
    } else if (!itemsObj) {
        itemsObj = MakeFromTemplate(itemsTemplateName, itemsRoot);
    }
    if (const Ref<PostMatchReveal> known = reveals.Get(reveal); known && currFlow)
        currFlow->InsertCommand(currFlow->GetCompleteCount() + 1, known->Create(*this));
}

Ref<UITweenController> PostMatchController_r16::flashUpTween() const
{
    const Ref<PostMatchOutcome> outcome = GetReveal<PostMatchOutcome>();
    return outcome ? outcome->flashUpTween : nullptr;
}
Ref<UITweenController> PostMatchController_r16::flashDownTween() const
{
    const Ref<PostMatchOutcome> outcome = GetReveal<PostMatchOutcome>();
    return outcome ? outcome->flashDownTween : nullptr;
}

void PostMatchController_r16::StopSounds()
{
    if (XPSound && ZQXSoundPlayer::HasInstance()) ZQXSoundPlayer::Instance()->StopLoopSound(XPSound);
}

void PostMatchController_r16::OnTapScreen()
{
    if (isPlayingMentorBonusAnimation || !currFlow) return;
    StopSounds();
    Ptr<PostMatchFlowCommand>(currFlow)->SkipToNextInCurrentReveal();
}
