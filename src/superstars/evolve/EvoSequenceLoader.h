#pragma once
#include "ui/stack/UILoader.h"

class EvoSequenceController;

// Makes the sequence that shows a superstar evolve when it is first needed.
class EvoSequenceLoader : public UILoader<EvoSequenceLoader> {
    COMPONENT(EvoSequenceLoader, Singleton<EvoSequenceLoader>)
public:
    EvoSequenceLoader() : UILoader("Prefabs/UI_EvoSequence_Canvas") {}
    Ref<EvoSequenceController> Controller();

private:
    Ref<EvoSequenceController> _controller;
};
