#include "app/startup/StartTips.h"

#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Random.h"
#include "engine/ui/Text.h"

DESCRIBE(StartTips)
{
    FIELDS(keys)
    OPTIONAL_FIELDS(interval)
}

void StartTips::OnEnabled() { StartRoutine(TakeTurns()); }

Routine StartTips::TakeTurns()
{
    const Ref<Text> label = GetComponent<Text>();
    if (!label || keys.empty()) co_return;
    co_await NextFrame(); // by then the language is chosen
    for (int i = Random::Below(keys.Count());; i = (i + 1) % keys.Count()) {
        label->SetText(ZQXLocalization::Get(keys[size_t(i)]));
        co_await Seconds(interval);
    }
}
