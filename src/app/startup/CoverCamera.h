#pragma once

class Canvas;

// Covers outlive the scenes whose cameras show them, so they look for a new one after each change.
enum class CoverLayers { Usual, WithServerLoading };

// Shows the canvas by the first camera that sees one of the layers for covers, and moves its objects to that layer.
void ShowByCoverCamera(Canvas& canvas, CoverLayers layers);
bool HasServerLoadingCamera();
// A camera that serves covers alone is switched off with them.
void DisableCoverCamera(const Canvas& canvas);
