#include "tests/battle/PlayStep.h"

#include "battle/session/BattleSteps.h"
#include "battle/session/BattleUIManager_R50.h"

void PlayStep(TestRun& run, Steps step, const std::string& data, double seconds)
{
    bool isDone = false;
    const BusHandler onDone = [&](const BusMessage& message) {
        const auto* const done = message.data.Try<Ptr<PlayedStep>>();
        isDone |= done && (*done)->step == int(step);
    };
    const std::string key = std::to_string(int(Steps::StepDone));
    Bus::Add(key, onDone);
    BattleUIManager_R50::Instance()->SendStepMessage(step, data);
    EXPECT_TRUE(run.Until([&] { return isDone; }, seconds)) << NameOf(step) << " '" << data << "' was never acknowledged";
    Bus::Remove(key, onDone);
}
