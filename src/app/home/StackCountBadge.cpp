#include "app/home/StackCountBadge.h"

#include "engine/ui/Text.h"
#include "ui/text/Grouped.h"

DESCRIBE(StackCountBadge) { FIELDS(counters, badge, label) }

StackCountType StackCountBadge::Counted() const
{
    StackCountType all{};
    for (StackCountType counter : counters) all = all | counter;
    return all;
}

void StackCountBadge::OnEnabled()
{
    if (StackCountManager::Instance()) StackCountManager::Instance()->SubscribeToChanged(Counted(), Bind(this, &StackCountBadge::Show));
}

void StackCountBadge::OnDisabled()
{
    if (StackCountManager::HasInstance())
        StackCountManager::Instance()->UnsubscribeFromChanged(Counted(), Bind(this, &StackCountBadge::Show));
}

void StackCountBadge::Show(int count)
{
    constexpr int kMostThatFit = 9;
    badge->SetActive(count > 0);
    label->SetText(count > kMostThatFit ? "!" : Grouped(count));
}
