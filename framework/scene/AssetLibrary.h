#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "platform/data/Json.h"
#include "platform/render/Material.h"
#include "platform/render/Mesh.h"
#include "platform/render/Pictures.h"
#include "platform/scene/Scenes.h"

namespace framework {

// Assets under keys, as a document lists them: {"tile": "level/Tile", "floor": "level/Floor"}. A key that it
// doesn't have gives what an asset begins with: no picture, template, material or mesh, white, the zero vector.
template <class Asset>
class AssetLibrary {
public:
    using Assets = platform::OrderedMap<std::string, Asset>;

    AssetLibrary() = default;
    explicit AssetLibrary(const Assets& assets) : _assetLibrary(assets.begin(), assets.end()) {}

    const Asset& getDataByKey(std::string_view dataKey) const {
        static const Asset none{};
        auto found = _assetLibrary.find(dataKey);
        return found == _assetLibrary.end() ? none : found->second;
    }

    friend const platform::Type& typeOf(const AssetLibrary*) {
        static constexpr platform::CustomKind kind{
            [](platform::JsonReader& reader, void* library) {
                Assets assets;
                reader.read(platform::type<Assets>(), &assets);
                *static_cast<AssetLibrary*>(library) = AssetLibrary(assets);
            },
            [](std::string& out, const void* library) {
                Assets assets;
                for (const auto& [key, asset] : static_cast<const AssetLibrary*>(library)->_assetLibrary)
                    assets.add(key, asset);
                platform::writeJson(out, platform::type<Assets>(), &assets);
            }};
        return platform::custom<AssetLibrary>("library", kind);
    }

private:
    std::map<std::string, Asset, std::less<>> _assetLibrary;
};

using ColorAssetLibrary = AssetLibrary<platform::Colour>;
using MaterialAssetLibrary = AssetLibrary<std::shared_ptr<platform::Material>>;
using MeshAssetLibrary = AssetLibrary<std::shared_ptr<const platform::Mesh>>;
using PrefabAssetLibrary = AssetLibrary<platform::Template>;
using SpriteAssetLibrary = AssetLibrary<const platform::Picture*>;
using VectorAssetLibrary = AssetLibrary<platform::Vec3>;

}  // namespace framework
