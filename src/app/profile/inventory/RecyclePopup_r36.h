#pragma once
#include "ui/stack/UIScreen.h"

class CurrencyData;

// Hands in all currencies that have run out.
class RecyclePopup_r36 : public UIScreen {
    COMPONENT(RecyclePopup_r36, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnClickRecycle();
    void RecycleCalback(bool success, const Value& reply);

    List<Ptr<CurrencyData>> recycleCurrencys;
    List<std::string> recycleList; // their ids
    Ref<SceneObject> scrollListContent, rowPrefab;

private:
    void Leave();
};
