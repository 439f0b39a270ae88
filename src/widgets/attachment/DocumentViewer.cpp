#include "widgets/attachment/DocumentViewer.h"

#include "foundation/device/SystemLib.h"
#include "foundation/io/FileLib.h"
#include "foundation/io/VxLog.h"
#include "platform/controls/Button.h"
#include "platform/controls/ImageView.h"
#include "platform/controls/Label.h"
#include "platform/controls/WebView.h"
#include "platform/core/Device.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "widgets/attachment/CDocInfo2.h"

namespace {

// The format comes from the database. Where it looks like a path, only its end counts.
QString temporaryPath(QString format)
{
    format.replace(u'\\', u'/');
    return FileLib::getDocumentsDirectory() + "/_signaltempfile." + format.section(u'/', -1);
}

QRectF belowStatusBar()
{
    QRectF frame = SystemLib::getDeviceWindowRect();
    frame.moveBottom(plat::Device::current().shownScreen().height());
    return frame;
}

} // namespace

DocumentViewer *DocumentViewer::open(const CDocInfo2 &document, plat::View &parent)
{
    const QString path = temporaryPath(document.fileFormat());
    if (FileLib::exists(path) && !FileLib::remove(path)) {
        VxLog::error(QStringLiteral("signal atom failed - remove temp file(%1)").arg(path));
        return nullptr;
    }
    if (!FileLib::makeFile(path, document.londData())) {
        VxLog::error(QStringLiteral("signal atom failed - create temp file(%1)").arg(path));
        return nullptr;
    }
    return parent.add<DocumentViewer>(belowStatusBar(), path, document.londData());
}

DocumentViewer::DocumentViewer(const QRectF &frame, const QString &path, const QByteArray &bytes)
    : View(frame), m_strPath(path)
{
    setBackground(Qt::black);
    if (plat::WebView *page = plat::WebView::make(bounds())) {
        insert(page);
        page->setClear(true);
        page->allowFiles({path});
        page->open(QUrl::fromLocalFile(path));
    } else { // without web pages a picture can still be shown
        add<plat::ImageView>(bounds(), plat::decoded(bytes))->setMode(plat::ImageView::Fit);
    }
    auto *close =
        add<plat::Button>(QRectF(frame.width() - 52, frame.height() - 32, 50, 30), plat::Bundle::text("Close"));
    close->label().setFont(plat::systemFont(15));
    close->setTitleColour(Qt::white);
    close->setBack({plat::Bundle::image("zorel_button_orange"), 12, 0});
    close->onTap = [this](plat::Button &) { remove(); };
}

DocumentViewer::~DocumentViewer()
{
    FileLib::remove(m_strPath);
}
