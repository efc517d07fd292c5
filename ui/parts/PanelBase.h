#pragma once

#include <cstddef>
#include <set>
#include <string>
#include <string_view>

#include "framework/view/UIScreenView.h"
#include "platform/ui/ScrollList.h"
#include "ui/parts/PanelItemBase.h"

namespace ui {

// A scrolling list of people, and the source of its rows. Only the rows in sight exist: what is said to another one is
// dropped, and it takes its state from the data when it comes into sight. An heir holds the data.
class PanelBase : public framework::UIPanelView {
public:
    platform::Handle<platform::ScrollList> scroller;
    platform::Template panelItemPrefab;
    platform::Handle<platform::Object> panelItemConteiner;

    virtual void resetAllItems() = 0;  // drops the data
    virtual void removePanelItem(std::string_view id) = 0;
    virtual std::size_t getNumberOfCells() const = 0;

    // The row in sight that has this id; absent without one.
    template <class Row = PanelItemBase>
    Row* getPanelItem(std::string_view id) const {
        return dynamic_cast<Row*>(findItem(id));
    }
    void setItemAvatar(std::string_view id, const platform::Picture* picture);
    void setItemName(std::string_view id, std::string name);

    // A row's button is off while a request for its id runs. The list remembers that, also without data.
    void setItemButtonEnable(const std::string& id, bool isEnable);
    void enableAllButtons();

protected:
    explicit PanelBase(float cellSize) : _cellSize(cellSize) {}

    void reload();  // from the top
    // A row that stands apart from the list and its data.
    PanelItemBase& addPanelItem(std::string id, const platform::Picture* picture, std::string name);

    virtual void bind(PanelItemBase& row, std::size_t dataIndex) = 0;
    virtual void onItemClicked(const std::string& id) = 0;

    void lateUpdate() override;

private:
    platform::Object& getCellView(std::size_t dataIndex);
    PanelItemBase& listenTo(platform::Object& cell);
    PanelItemBase* findItem(std::string_view id) const;

    const float _cellSize;
    std::size_t _loadedCells = 0;
    std::set<std::string> _waitingIds;
};
BOOST_DESCRIBE_STRUCT(PanelBase, (framework::UIPanelView), (scroller, panelItemPrefab, panelItemConteiner))

}  // namespace ui
