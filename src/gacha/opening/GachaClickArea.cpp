#include "gacha/opening/GachaClickArea.h"

DESCRIBE(GachaClickArea) { BUTTONS(OnClick) }

void GachaClickArea::OnClick()
{
    observers.RemoveIf([](const Ref<GachaClickAreaObserver>& observer) { return !observer; });
    const List<Ref<GachaClickAreaObserver>> told = observers;
    for (const Ref<GachaClickAreaObserver>& observer : told)
        if (observer) Guarded("a tap on a package", [&] { observer->OnClickGacha(); });
}
