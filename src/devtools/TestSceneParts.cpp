#include "devtools/TestSceneParts.h"

#include "app/startup/SpindleStartUpScene.h"
#include "core/OptionalFields.h"
#include "data/SampleData.h"
#include "engine/input/Input.h"
#include "engine/scene/Transform.h"
#include "engine/system/Clock.h"
#include "engine/ui/Text.h"
#include "ui/TemplateParts.h"

DESCRIBE(SamplePrint) { FIELDS(Samples, mTrigger) }
DESCRIBE(Move) { OPTIONAL_FIELDS(speed) }

void SamplePrint::OnFrame()
{
    if (!mTrigger || !SpindleStartUpScene::IsReady()) return;
    mTrigger = false;
    SampleDataManager& table = SampleDataManager::Instance();
    for (int i = 0; i < std::min(table.GetDatabase().Count(), Samples.Count()); ++i) {
        const Ptr<SampleData>& row = table.GetDatabase()[size_t(i)];
        const std::pair<const char*, const std::string*> texts[] = {
            {"SampleID", &row->ID}, {"SampleName", &row->Name}, {"SampleDesc", &row->Description}};
        for (const auto& [name, text] : texts)
            if (const Ref<SceneObject> label = FindBelow(*Samples[size_t(i)], name)) Write(label->GetComponent<Text>(), *text);
    }
}

void Move::OnFrame()
{
    if (Input::Touches().empty() || Input::Touches()[0].phase != TouchPhase::Moved) return;
    const Vector2 step = Input::Touches()[0].delta * (speed * float(Clock::GameDelta()));
    GetTransform().SetPosition(GetTransform().GetPosition() + Vector3{step.x, step.y, 0});
}
