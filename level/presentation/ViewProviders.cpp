#include "level/presentation/ViewProviders.h"

#include <optional>

#include "level/core/SortingLayers.h"

namespace level {

using engine::GElement;
using engine::GEProperty;
using engine::TypeElement;
using engine::TypeLink;
using engine::TypePower;
using platform::Vec3;

void TileViewProviderService::createView(const engine::GTile& tile, bool isBottomMarker) {
    TileView* view = _actors.create<TileView>("level/tile_view");
    if (!view) return;
    view->setLabel(EntityLabels::TileActor);
    view->object().setPosition(_context.models.field.grid.position(tile.position()));
    _context.bindings.addBinding(EntityLabels::TileActor, tile.id(), view->id());

    if (isBottomMarker) {
        setPart(*view, view->bottomArrow, makeSprite(_assets.tileBottomArrowSprite()), SortingLayers::tileBottomArrow);
        if (view->bottomArrow) {
            const float edge = -_context.models.field.grid.tileHalfSize().y;
            view->bottomArrow->object().setPosition(Vec3(0, edge, SortingLayers::tileBottomArrow));
        }
    }
    setPart(*view, view->cell, makeSprite(_assets.tileCellSprite()), SortingLayers::tileCell);
    setPart(*view, view->masker, _actors.create<MeshActor>("level/tile_masker", false), SortingLayers::tileMasker);
    for (int direction = 0; direction < 8; ++direction)
        if (const auto link = tile.link(engine::Direction(direction)); link && isPortal(link->type))
            setViewPortal(*view, tile, link->type == TypeLink::PORTAL_IN);
}

void TileViewProviderService::setViewPortal(TileView& view, const engine::GTile& tile, bool isIn) {
    constexpr float shift = 0.6f;  // to the edge where the element goes in or comes out
    const float edge = isIn ? -shift : shift;
    setPart(view, view.portalSign, makeSprite(_assets.portalSignSprite(tile.portalNumber(isIn).value_or(0))),
            SortingLayers::tilePortalSign);
    if (view.portalSign) view.portalSign->object().setPosition(Vec3(0, edge, SortingLayers::tilePortalSign));

    EffectActor* portal = _actors.create<EffectActor>("level/portal_funnel");
    setPart(view, view.portal, portal, SortingLayers::tilePortal);
    if (!portal) return;
    portal->setColor(_assets.portalColor(isIn));
    portal->setDirection(isIn ? 0 : 180);
    if (portal->transformVFX) portal->transformVFX->setPosition(Vec3(0, edge));
    portal->play();
}

TileView* TileViewProviderService::view(engine::PVector2 cell) const {
    const engine::GTile* tile = _context.models.field.tile(cell);
    const auto actorId = tile ? _context.bindings.actorOf(EntityLabels::TileActor, tile->id()) : std::nullopt;
    return actorId ? static_cast<TileView*>(_actors.findFirstById(*actorId)) : nullptr;
}

void TileViewProviderService::setViewBase(TileView& view, int layers) {
    setPart(view, view.base, makeSprite(_assets.tileBaseSprite(layers)), SortingLayers::tileBase);
    setPart(view, view.baseRim, makeSprite(_assets.tileBaseRimSprite(layers)), SortingLayers::tileBaseRim);
}

void TileViewProviderService::removeViewBase(TileView& view) {
    removePart(view.base);
    removePart(view.baseRim);
}

void TileViewProviderService::setViewHighlight(TileView& view, HighlightType highlight) {
    if (highlight == HighlightType::None) return removePart(view.highlight);
    setPart(view, view.highlight, makeSprite(_assets.highlightSprite()), SortingLayers::tileHighlight);
}

// ---------------------------------------------------------------------------------------------------

ElementView* ElementViewProviderService::createView(const GElement& element, bool isBound) {
    ElementView* view = _actors.create<ElementView>("level/element_view");
    if (!view) return nullptr;
    view->setLabel(EntityLabels::ElementActor);
    if (isBound) _context.bindings.addBinding(EntityLabels::ElementActor, element.id, view->id());
    updateView(*view, element);
    if (element.position) view->object().setPosition(_context.models.field.grid.position(*element.position));
    return view;
}

ElementView* ElementViewProviderService::view(int elementId) const {
    const auto actorId = _context.bindings.actorOf(EntityLabels::ElementActor, elementId);
    return actorId ? static_cast<ElementView*>(_actors.findFirstById(*actorId)) : nullptr;
}

void ElementViewProviderService::updateView(ElementView& view, const GElement& element) {
    removePart(view.gem);
    removePart(view.bottomRow);
    removePart(view.hindranceBlocker);
    removePart(view.bomb);
    if (element.properties.empty()) return;

    const GEProperty& lowest = element.properties[0];
    switch (lowest.type) {
        case TypeElement::STONE:
        case TypeElement::STOPPER:
        case TypeElement::PLAGUE: setViewHindranceBlocker(view, element, lowest); break;
        case TypeElement::GRAB:
        case TypeElement::GRAB_1:
        case TypeElement::GRAB_2:
        case TypeElement::GRAB_3: setSprite(view, view.bottomRow, element, lowest, SortingLayers::elementGem); break;
        case TypeElement::JEWEL:
        case TypeElement::MOSSBEARDS:
            if (element.power == TypePower::BOOSTER_BOMB_3x3)
                setViewIdleBomb(view, element.color);
            else
                setSprite(view, view.gem, element, lowest, SortingLayers::elementGem);
            break;
        default: break;  // nothing to see
    }

    if (element.properties.size() < 2) {
        removeViewHindranceLock(view);
        removeViewHindranceFreeze(view);
        return;
    }
    const GEProperty& cover = element.properties[1];
    if (cover.type == TypeElement::FREEZE) setViewHindranceFreeze(view, element, cover);
    if (cover.type == TypeElement::LOCKED) setViewHindranceLock(view, element, cover);
}

void ElementViewProviderService::setSprite(ElementView& view, SpriteActor*& part, const GElement& element,
                                           const GEProperty& layer, float depth) {
    setPart(view, part, makeSprite(_assets.elementSprite(element.color, element.power, layer)), depth);
}

void ElementViewProviderService::setViewHindranceBlocker(ElementView& view, const GElement& element,
                                                         const GEProperty& layer) {
    setSprite(view, view.hindranceBlocker, element, layer, SortingLayers::elementHindranceBlocker);
}

void ElementViewProviderService::setViewHindranceFreeze(ElementView& view, const GElement& element,
                                                        const GEProperty& layer) {
    setSprite(view, view.hindranceFreeze, element, layer, SortingLayers::elementHindranceFreeze);
}

void ElementViewProviderService::setViewHindranceLock(ElementView& view, const GElement& element,
                                                      const GEProperty& layer) {
    setSprite(view, view.hindranceLock, element, layer, SortingLayers::elementHindranceLock);
}

void ElementViewProviderService::setViewIdleBomb(ElementView& view, int color) {
    VFXBBoosterActor* bomb = _actors.create<VFXBBoosterActor>("level/vfx_b_booster");
    setPart(view, view.bomb, bomb, SortingLayers::vfxBBoosterEffect);
    if (bomb) bomb->configBomb(_assets.gemSprite(color, TypePower::BOOSTER_BOMB_3x3), _assets.bombOffset(color));
}

}  // namespace level
