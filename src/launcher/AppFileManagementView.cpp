#include "launcher/AppFileManagementView.h"

#include "foundation/io/FileLib.h"
#include "foundation/text/StringLib.h"
#include "platform/controls/Label.h"
#include "platform/drawing/Drawing.h"
#include "platform/scroll/Table.h"
#include "platform/scroll/TextCell.h"
#include "platform/services/OtherApps.h"
#include "platform/touch/LongPress.h"

#include <QDir>
#include <QDirIterator>

AppFileManagementView::AppFileManagementView(const QRectF &frame)
    : VeltraToolbarView(frame), m_pTable(add<plat::Table>(QRectF(0, m_nYPos, frame.width(), frame.height() - m_nYPos)))
{
    m_pTable->lines = true;
    m_pTable->setOwner(this);
    m_pTable->addGesture<plat::LongPress>()->onChange = [this](plat::Gesture &press) {
        if (press.phase == plat::Gesture::Began)
            share(m_pTable->rowAt(press.at(m_pTable)));
    };
}

void AppFileManagementView::setFileFilter(const QString &extensions)
{
    m_filter.clear();
    for (const QString &extension : extensions.split(',', Qt::SkipEmptyParts))
        m_filter << extension.trimmed().toLower();
}

void AppFileManagementView::makeFileList(const QString &folder)
{
    m_strFolder = QFileInfo(folder).canonicalFilePath();
    m_list.clear();
    QDirIterator files(m_strFolder, QDir::Files | QDir::Hidden, QDirIterator::Subdirectories);
    while (!m_strFolder.isEmpty() && files.hasNext()) {
        const QString path = files.next();
        const QFileInfo file = files.fileInfo();
        const bool isInside = FileLib::holds(m_strFolder, file.canonicalFilePath()); // a link may lead out
        const bool isWanted = m_filter.isEmpty() || m_filter.contains(file.suffix().toLower());
        const QStringList folders = path.mid(m_strFolder.size() + 1).split('/');
        if (isInside && isWanted && file.fileName() != ".DS_Store" && !folders.contains("devmode"))
            m_list << path;
    }
    m_list.sort();
    m_pTable->reload();
}

void AppFileManagementView::layout()
{
    VeltraToolbarView::layout();
    m_pTable->setFrame({0, double(m_nYPos), bounds().width(), bounds().height() - m_nYPos});
}

plat::Cell *AppFileManagementView::cell(plat::Table &table, int row)
{
    auto *cell = static_cast<plat::TextCell *>(table.used("file"));
    if (!cell) {
        cell = new plat::TextCell("file");
        cell->label->setFont(plat::systemFont(16));
    }
    // Files of packages carry escaped names.
    const QString name = m_list[row].mid(m_strFolder.size() + 1);
    const QString readable = StringLib::stringByRemovingPercentEncoding(name);
    cell->label->setText(readable.isEmpty() ? name : readable);
    return cell;
}

void AppFileManagementView::rowTapped(plat::Table &, int row)
{
    const QString path = m_list[row];
    const QPointer<AppFileManagementView> self = this;
    if (!selectFilePath)
        plat::service<plat::OtherApps>().preview(path);
    else if (selectFilePath(path) && self)
        remove();
}

void AppFileManagementView::share(int row)
{
    if (row >= 0)
        plat::service<plat::OtherApps>().share({m_list[row]}, m_pTable->cellAt(row), [](bool) {});
}
