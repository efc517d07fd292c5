#pragma once

#include "level/presentation/Actors.h"

namespace level {

// A tile of the field and what lies on its ground. Each part is an actor below the view, or absent.
class TileView : public GameActor {
public:
    SpriteActor* cell = nullptr;
    SpriteActor* base = nullptr;     // the floor
    SpriteActor* baseRim = nullptr;  // what is seen of it in front of jewels, ice and locks
    SpriteActor* highlight = nullptr;
    SpriteActor* bottomArrow = nullptr;
    EffectActor* portal = nullptr;
    SpriteActor* portalSign = nullptr;  // the same at both ends of a portal
    MeshActor* masker = nullptr;        // while it is switched on, a hole in the tutorial's mask

    // A masked tile is one that the tutorial leaves lit.
    void setMask(bool isMasked) override {
        if (masker) masker->object().setActive(isMasked);
    }
    void clear() override {
        cell = base = baseRim = highlight = bottomArrow = portalSign = nullptr;
        portal = nullptr;
        masker = nullptr;
    }
};
const platform::Type& typeOf(const TileView*);

// A piece on the field: one of the first four parts, and at most one that covers it.
class ElementView : public GameActor {
public:
    SpriteActor* gem = nullptr;
    VFXBBoosterActor* bomb = nullptr;
    SpriteActor* bottomRow = nullptr;         // a piece to be brought down
    SpriteActor* hindranceBlocker = nullptr;  // a stone, a stopper, plague
    SpriteActor* hindranceFreeze = nullptr;
    SpriteActor* hindranceLock = nullptr;

    void clear() override {
        gem = bottomRow = hindranceBlocker = hindranceFreeze = hindranceLock = nullptr;
        bomb = nullptr;
    }
};
const platform::Type& typeOf(const ElementView*);

}  // namespace level
