#include "picturedrawer.h"

#include <QDirIterator>
#include <QGuiApplication>
#include <QPainter>
#include <QRegularExpression>
#include <QSet>
#include <QTextStream>
#include <stdexcept>

using localworld::TPictureDrawer;

namespace {

struct TTarget {
    QString path;
    QSize cell;
    /// Stays free on all sides of a cell.
    int margin = 0;
};

void require(bool condition, const QString& reason)
{
    if (!condition)
        throw std::runtime_error(reason.toStdString());
}

/// "[/images/ui/x.png 20]", "[/images/ui/x.png 14x108]" or, with a margin, "[/images/ui/x.png 64:9]".
TTarget readTarget(const QString& line)
{
    static const QRegularExpression form(QStringLiteral("^\\[(/\\S+) (\\d+)(?:x(\\d+))?(?::(\\d+))?\\]$"));
    const auto match = form.match(line);
    require(match.hasMatch(), "Not understood: " + line);
    const int width = match.captured(2).toInt();
    return {match.captured(1), QSize(width, match.captured(3).isEmpty() ? width : match.captured(3).toInt()),
            match.captured(4).toInt()};
}

/// "mark:sword:red*3" stands for three cells, "cooldown:*101" for "cooldown:0" to "cooldown:100".
QStringList repeated(const QString& recipe)
{
    const QStringList parts = recipe.split('*');
    QStringList cells;
    for (int i = 0; i < parts.value(1, "1").toInt(); ++i)
        cells += parts[0].endsWith(':') ? parts[0] + QString::number(i) : parts[0];
    return cells;
}

void save(const TPictureDrawer& drawer, const TTarget& target, const QStringList& recipes, const QDir& folder)
{
    QImage strip(target.cell.width() * recipes.size(), target.cell.height(), QImage::Format_ARGB32_Premultiplied);
    strip.fill(Qt::transparent);
    QPainter painter(&strip);
    const QSize room = target.cell - 2 * QSize(target.margin, target.margin);
    for (int i = 0; i < recipes.size(); ++i)
        painter.drawImage(i * target.cell.width() + target.margin, target.margin, drawer.draw(recipes[i], room));
    painter.end();

    const QString file = folder.path() + target.path;
    QDir().mkpath(QFileInfo(file).path());
    require(strip.save(file), "Not written: " + file);
}

void drawAll(const QString& table, const QDir& folder)
{
    QFile file(table);
    require(file.open(QIODevice::ReadOnly | QIODevice::Text), "Not found: " + table);

    const TPictureDrawer drawer;
    QVector<TTarget> targets;
    QStringList recipes;
    const auto flush = [&] {
        for (const TTarget& target : targets)
            save(drawer, target, recipes, folder);
        targets.clear();
        recipes.clear();
    };
    for (const QString& line : QString::fromUtf8(file.readAll()).split('\n', Qt::SkipEmptyParts)) {
        if (line.startsWith('#'))
            continue;
        if (line.startsWith('[')) {
            if (!recipes.isEmpty())
                flush();
            targets += readTarget(line.trimmed());
        } else {
            for (const QString& recipe : line.split(' ', Qt::SkipEmptyParts))
                recipes += repeated(recipe);
        }
    }
    flush();
}

/// Lists all files of the folders for the resource compiler; a file of an earlier folder wins.
void writeResourceList(const QStringList& folders, const QString& listFile)
{
    QFile list(listFile);
    require(list.open(QIODevice::WriteOnly), "Not written: " + listFile);
    QTextStream stream(&list);
    QSet<QString> seen;
    stream << "<RCC><qresource prefix=\"/\">\n";
    for (const QString& folder : folders) {
        QDirIterator files(QDir(folder).absolutePath(), QDir::Files, QDirIterator::Subdirectories);
        while (files.hasNext()) {
            const QString path = files.next();
            const QString alias = QDir(folder).relativeFilePath(path);
            if (path == listFile || seen.contains(alias))
                continue;
            seen.insert(alias);
            stream << "<file alias=\"" << alias << "\">" << path << "</file>\n";
        }
    }
    stream << "</qresource></RCC>\n";
}

}

/// drawpictures <pictures.txt> <output folder> <folder of ready files>...
int main(int argc, char** argv)
{
    qputenv("QT_QPA_PLATFORM", "offscreen");
    QGuiApplication application(argc, argv);
    const QStringList arguments = application.arguments();
    try {
        require(arguments.size() >= 3, "Usage: drawpictures <table> <output folder> <ready files>...");
        const QDir output(arguments[2]);
        QDir().mkpath(output.path());
        drawAll(arguments[1], output);
        writeResourceList(arguments.mid(3) << output.path(), output.absoluteFilePath("graphics.qrc"));
    } catch (const std::exception& error) {
        QTextStream(stderr) << error.what() << '\n';
        return 1;
    }
    return 0;
}
