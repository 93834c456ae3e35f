#pragma once
#include "engine/render/Painter.h"
#include "engine/render/Projection.h"

class Camera;
class Canvas;
class Graphic;
class Renderer;
class SceneObject;

// Turns the scene into a picture: what the cameras see, then the canvases, from the back to the front.
// What has not changed since the last picture is neither made nor drawn again.
class Drawing {
public:
    // Once per frame, if there is a window.
    static void DrawFrame();
    // The picture of the present scene, whether or not it has changed. A frame does not wait for pictures that threads are still
    // making; they show up in a later one.
    static void DrawAnew();
    static void DrawWhole(); // waits for them

private:
    // What an object takes over from those above it.
    struct Above {
        Projection view;
        float screenHeight;
        Rect clip;
        float alpha;
    };
    static bool HasChanged();
    static void Draw(double secondsForNewPictures);
    static void Gather();
    static void DrawTarget(const Ptr<Texture>& target);
    static void AddCamera(Camera& camera, std::vector<PaintItem>& items);
    static void AddCanvas(Canvas& canvas, std::vector<PaintItem>& items);
    static void AddObject(SceneObject& object, Above above, std::vector<PaintItem>& items, const Canvas* canvas);
    static void Populate(const Graphic& graphic, QuadMesh& mesh);
    static void AddRenderer(Renderer& renderer, const Above& above, std::vector<PaintItem>& items);
    static void AddGraphic(Graphic& graphic, const Above& above, std::vector<PaintItem>& items);
};
