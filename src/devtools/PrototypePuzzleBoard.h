#pragma once
#include "core/Singleton.h"

#include <array>

ENUM(ProtoGemEnum, None = 0, Attack, Heal, Red, Blue, Green, Yellow, Purple)

class PrototypeGemTile : public Component {
    COMPONENT(PrototypeGemTile, Component)
public:
    int row = 0, col = 0;
    ProtoGemEnum GemType = ProtoGemEnum::None;
};

// A board of 7 by 7 gems that only pretends: it names three gems in a line, so that a presentation has something to show.
class PrototypePuzzleBoard : public Singleton<PrototypePuzzleBoard> {
    COMPONENT(PrototypePuzzleBoard, Singleton<PrototypePuzzleBoard>)
public:
    static constexpr int kSize = 7;
    using Line = List<Ref<PrototypeGemTile>>;
    Line GetFakeMatch(ProtoGemEnum gemType); // with a gem of that colour in its middle; empty when there is none
    Line GetNeighborGems(int row, int col) const;
    void Init();

    Ref<SceneObject> PuzzleGrid; // its tiles are called "Gem 0" to "Gem 48"
    bool ShouldInitialize = false, IsInitialized = false;

    void OnFrame() override;

private:
    std::array<std::array<Ref<PrototypeGemTile>, kSize>, kSize> GemBoardObjects;
};
