import QtQuick 2.15
import "qrc:/qmlcomponents"

QtObject {
    enum DialogState { Conditions, Configuration, Confirmation }
    /// What the lower half of the dialog lets the player pick.
    enum ConfigurationState { None, MinimumBid, AuctionEnd, Items, Highlights }
}
