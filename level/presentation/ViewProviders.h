#pragma once

#include "level/presentation/ActorManagerService.h"
#include "level/presentation/LevelAssets.h"
#include "level/presentation/Views.h"

// Views of the field's cells and of the pieces on it, built from what the engine tells about them.
namespace level {

class ViewProvider {
public:
    ViewProvider(GameContext& context, ActorManagerService& actors, const LevelAssets& assets)
        : _context(context), _actors(actors), _assets(assets) {}

protected:
    // A part takes the place of the one before; an absent one only takes that away.
    template <class Part>
    void setPart(GameActor& view, Part*& part, Part* made, float depth) {
        if (Part* old = std::exchange(part, made)) _actors.remove(*old);
        if (made) addToContainer(view, *made, depth);
    }
    template <class Part>
    void removePart(Part*& part) {
        if (Part* old = std::exchange(part, nullptr)) _actors.remove(*old);
    }
    SpriteActor* makeSprite(const platform::Picture* sprite) const {
        SpriteActor* actor = _actors.create<SpriteActor>("level/sprite");
        if (actor) actor->setSprite(sprite);
        return actor;
    }

    GameContext& _context;
    ActorManagerService& _actors;
    const LevelAssets& _assets;
};

class TileViewProviderService : public ViewProvider {
public:
    using ViewProvider::ViewProvider;

    void createView(const engine::GTile& tile, bool isBottomMarker);
    TileView* view(engine::PVector2 cell) const;  // absent where there is no tile

    void setViewBase(TileView& view, int layers);  // its floor
    void removeViewBase(TileView& view);
    void setViewHighlight(TileView& view, HighlightType highlight);

private:
    void setViewPortal(TileView& view, const engine::GTile& tile, bool isIn);
};

class ElementViewProviderService : public ViewProvider {
public:
    using ViewProvider::ViewProvider;

    ElementView* createView(const engine::GElement& element, bool isBound);
    ElementView* view(int elementId) const;

    // Builds its parts anew; it stays where it is.
    void updateView(ElementView& view, const engine::GElement& element);

    // Each shows one layer of the element.
    void setViewHindranceBlocker(ElementView& view, const engine::GElement& element, const engine::GEProperty& layer);
    void setViewHindranceFreeze(ElementView& view, const engine::GElement& element, const engine::GEProperty& layer);
    void setViewHindranceLock(ElementView& view, const engine::GElement& element, const engine::GEProperty& layer);
    void removeViewHindranceFreeze(ElementView& view) { removePart(view.hindranceFreeze); }
    void removeViewHindranceLock(ElementView& view) { removePart(view.hindranceLock); }

private:
    void setSprite(ElementView& view, SpriteActor*& part, const engine::GElement& element,
                   const engine::GEProperty& layer, float depth);
    void setViewIdleBomb(ElementView& view, int color);
};

}  // namespace level
