#pragma once
#include "engine/render/QuadMesh.h"

class Sprite;
struct SDL_Renderer;
struct SDL_Texture;

// A texture on the graphics card: shared by small pictures and letters, so that they are drawn together, or of one picture.
struct CardPage {
    SDL_Texture* texture = nullptr;
    const uint32_t* pixels = nullptr; // in place of the texture, where there is no graphics card
    int width = 0, height = 0;
    bool premultiplied = false; // true of what a camera has drawn on a transparent ground
    uint32_t version = 0;       // of a page that holds one picture: another number whenever its pixels change

    void MarkChanged() { version = ++s_lastVersion; }

private:
    static inline uint32_t s_lastVersion = 0;
};

// All pictures on the graphics card.
class Atlas {
public:
    static void Open(SDL_Renderer* renderer); // none without a graphics card
    static void Close();
    // Grows whenever all areas given out so far have become void: then every mesh is made anew.
    static uint32_t Generation();

    // Drawings and letters are brought to the card when they are first seen. What would take longer than this together is left out.
    static void BeginPicture(double seconds);
    // False if something was left out: the next picture may have it.
    static bool EndPicture();
    static int CountLeftOut();
    // Whether the pixels can be had now. What is drawn from them otherwise is left out, as places are.
    static bool HasPixels(const Texture& texture);
    static bool HasTime(); // for one more; else that is left out

    static CardArea Place(Texture& texture);
    static CardArea Place(Texture& texture, float saturation, int halvings);
    // `scale`: screen pixels for each of the sprite's.
    static CardArea Place(const Sprite& sprite, float saturation = 1, float scale = 1);
    static CardArea Place(const uint32_t* pixels, int width, int height); // 0xAARRGGBB, row by row from the top
    static CardArea White();
    // Called between pictures: starts anew once the pages are full of what nobody shows any more.
    static void Tidy();
    // Makes room for so many pages of pictures. A new page takes a moment, which would be seen later.
    static void Reserve(float pagesOfRoom);
};
