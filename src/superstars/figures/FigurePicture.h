#pragma once
#include "engine/ui/Graphic.h"
#include "superstars/figures/FighterLook.h"

class FightFigure;

// A superstar on a screen, who plays a move of content/fight.json: "Stand", "Boast", "Cheer".
//
//     picture->SetLook(FighterLook::Of(*wrestler));
class FigurePicture : public Graphic {
    COMPONENT(FigurePicture, Graphic)
public:
    FigurePicture();
    ~FigurePicture() override;

    void SetLook(const FighterLook& look);
    void Play(const std::string& newMove); // from its start, once; then "Stand" unless it loops

    void OnEnabled() override;
    void OnFrame() override;

    std::string move = "Stand";

protected:
    void Populate(QuadMesh& mesh) const override;

private:
    FighterLook m_look;
    double m_start = 0; // real time
    mutable std::unique_ptr<FightFigure> m_figure;
};
