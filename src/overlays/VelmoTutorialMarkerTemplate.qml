import com.morvane.qmlcomponents 1.0

/// For markers that the program places itself.
VelmoTutorialMarker {}
