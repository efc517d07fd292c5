#include "tools/desks/store/IAP_Demo.h"

#include "platform/scene/Fields.h"
#include "platform/scene/Lifetime.h"
#include "platform/ui/Label.h"

namespace tools {

BOOST_DESCRIBE_STRUCT(IAP_Demo, (), (messageRoot, line, buttonPercent, buttonSize, offset, uiStart, uiReload))
const platform::Type& typeOf(const IAP_Demo*) { return platform::record<IAP_Demo>("IAP_Demo"); }

IAP_Demo& IAP_Demo::open(platform::World& world, app::IAPAdapter* adapter) {
    IAP_Demo& demo = *world.get<platform::Scenes>().create("store_test/StoreTest").get<IAP_Demo>();
    demo._adapter = adapter;
    return demo;
}

void IAP_Demo::started() {
    if (!_adapter) return;
    _adapter->onInited.connect(*this, [this](const auto&) { log("IAPManager Initialized"); });
    _adapter->onProductLoaded.connect(*this, [this] {
        log("IAPManager OnProductListLoadet");
        log("Available products:");
        _isLoaded = true;
    });
    _adapter->onProductPurchased = platform::tiedTo(
        *this, [this](const app::PurchasedProductData& product) { log("On purchased: " + product.productId); });
}

void IAP_Demo::uiStart() {
    if (!_adapter) return log("IAP manager dont find!");
    _adapter->initializePurchasesManager(true, std::nullopt);
    _adapter->createListOfProducts();
}

void IAP_Demo::uiReload() {
    open(world(), _adapter.get());
    object().destroy();
}

std::optional<float> IAP_Demo::currentRow() const {
    return _isLoaded ? std::optional(world().screen.y - offset - buttonSize) : std::nullopt;
}

void IAP_Demo::log(const std::string& text) { line.create(*messageRoot).get<platform::Label>()->text = text; }

}  // namespace tools
