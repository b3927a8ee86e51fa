#pragma once

#include "gamewindow/cyclopedia/cyclopediamappointer.h"
#include "gamewindow/cyclopedia/cyclopediamapselection.h"
#include "gamewindow/cyclopedia/icyclopediadialogtab.h"
#include "gamewindow/livequestion.h"
#include "qmlcomponents/worldmapcoordinateqmltype.h"
#include "shared/qtconnectionmanager.h"

namespace velmo::cyclopedia {
class TCyclopediaMapCharacterConfigurationStorage;
struct TAreaData;
}
namespace velmo::worldmap {
class TAmbientLightStorage;
}

namespace velmo::gamewindow {

/// The tab with the map of the world. The player moves the view, chooses areas, sub-areas and passages, explores a
/// sub-area and gives gold to an area. What is chosen is remembered for the character. The map itself is an item of the
/// document, which makes it when the tab is first shown.
class TCyclopediaMapDialogController : public ICyclopediaDialogTab {
    Q_OBJECT
    /// An ICyclopediaMapSelectionInfo, or null.
    Q_PROPERTY(QObject* selectedItem READ getSelectedItem NOTIFY selectedItemChanged)
    Q_PROPERTY(QString currentTooltip READ getCurrentTooltip NOTIFY currentTooltipChanged)
    Q_PROPERTY(
        bool showMapMarkerPanel READ getShowMapMarkerPanel WRITE setShowMapMarkerPanel NOTIFY showMapMarkerPanelChanged)
    Q_PROPERTY(bool showNavigationPanel READ getShowNavigationPanel WRITE setShowNavigationPanel NOTIFY
                   showNavigationPanelChanged)
    Q_PROPERTY(bool showAreaAndSubAreaInfoPanel READ getShowAreaAndSubAreaInfoPanel WRITE setShowAreaAndSubAreaInfoPanel
                   NOTIFY showAreaAndSubAreaInfoPanelChanged)
    Q_PROPERTY(double timeOfDayNormalized MEMBER timeOfDay NOTIFY timeOfDayChanged)
    Q_PROPERTY(qint64 totalGoldBalance READ getTotalGoldBalance NOTIFY goldBalanceChanged)
    Q_PROPERTY(int currentPlayerArea READ getCurrentPlayerArea NOTIFY currentPlayerAreaChanged)
    Q_PROPERTY(QString currentPlayerAreaName READ getCurrentPlayerAreaName NOTIFY currentPlayerAreaChanged)

public:
    TCyclopediaMapDialogController(std::shared_ptr<input::TMouseInputToGameActionMapper> mouseMapper,
                                   QQmlEngine* engine, QQuickItem* dialogParent);
    ~TCyclopediaMapDialogController() override;

    void setGameSession(const std::shared_ptr<game::IGameSession>& newSession) override;
    TCyclopediaDialogContext captureContext() const override;
    void showEntry(const input::payload::TCyclopediaPage& page) override;
    void handleGameAction(const std::shared_ptr<input::IGameAction>& action) override;

    QObject* getSelectedItem() const { return selectedItem.get(); }
    QString getCurrentTooltip() const { return pointer.getTooltip(); }
    // Without a session all three are shown.
    bool getShowMapMarkerPanel() const;
    void setShowMapMarkerPanel(bool show);
    bool getShowNavigationPanel() const;
    void setShowNavigationPanel(bool show);
    bool getShowAreaAndSubAreaInfoPanel() const;
    void setShowAreaAndSubAreaInfoPanel(bool show);
    qint64 getTotalGoldBalance() const;
    int getCurrentPlayerArea() const;
    QString getCurrentPlayerAreaName() const;

    /// A TMinimapRendererQuickItem.
    Q_INVOKABLE void setMinimapRendererQuickItem(QObject* pItem);
    Q_INVOKABLE void requestResetViewpoints();
    // The mouse over the map, in pixels of its item.
    Q_INVOKABLE void hoverAtPixelCoordinate(int x, int y) { pointer.hoverAt({x, y}); }
    Q_INVOKABLE void onClickAtPixelCoordinate(int x, int y, int TriggeringMouseButton, int Modifiers)
    {
        pointer.clickAt({x, y}, TriggeringMouseButton, Modifiers);
    }
    Q_INVOKABLE void onMouseExited() { pointer.leave(); }
    Q_INVOKABLE void centerToPlayer();
    Q_INVOKABLE void onCreatureClicked(int RaceIDRaw);
    /// These two ask first.
    Q_INVOKABLE void startExploring(int SubAreaID);
    Q_INVOKABLE void donateMoneyForArea(int AreaID, int Value);

public slots:
    void showDialogTab() override;
    void hideDialogTab() override;
    void restoreContext(const velmo::gamewindow::TCyclopediaDialogContext& CyclopediaContext) override;

signals:
    void selectedItemChanged();
    void currentTooltipChanged();
    /// The mouse has rested on something.
    void showTooltip();
    void showMapMarkerPanelChanged();
    void showNavigationPanelChanged();
    void showAreaAndSubAreaInfoPanelChanged();
    void timeOfDayChanged();
    void goldBalanceChanged();
    void currentPlayerAreaChanged();
    /// A link or the way back sets the scale of the view.
    void requestSetScaleFactor(float ScaleFactor);

private:
    using TConfiguration = cyclopedia::TCyclopediaMapCharacterConfigurationStorage;
    struct TArea {
        quint16 id;
    };
    struct TSubArea {
        quint16 id;
    };

    void followSession();
    void updateTimeDisplay();

    // The selection
    void onAreaClicked(const cyclopedia::TAreaData& area);
    void selectMapItem(const worldmap::TGenericWorldMapAreaData& item);
    void restoreSelection();
    void refreshSelection();
    template <typename TInfo, typename TData>
    void showSelection(const TData& data);
    void replaceSelectedItem(std::unique_ptr<ICyclopediaMapSelectionInfo> item);
    void highlightSelection();

    void setScaleFactor(float scaleFactor);
    void centerAt(const worldmap::TWorldMapCoordinate& field);

    QString questionToExplore(quint16 subAreaId) const;

    TCyclopediaMapPointer pointer;
    TLiveQuestion question;

    std::shared_ptr<game::IGameSession> session;
    std::shared_ptr<cyclopedia::TCyclopediaMapStorage> map;
    std::shared_ptr<TConfiguration> configuration;
    std::shared_ptr<worldmap::TAmbientLightStorage> ambientLight;
    shared::TQtConnectionManager sessionConnections;

    QPointer<qmlcomponents::TMinimapRendererQuickItem> mapItem;
    std::variant<std::monostate, TArea, TSubArea, worldmap::TWorldMapCoordinate> selection;
    std::unique_ptr<ICyclopediaMapSelectionInfo> selectedItem;
    double timeOfDay = 0;
};

}
