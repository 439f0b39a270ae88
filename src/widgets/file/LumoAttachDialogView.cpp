#include "widgets/file/LumoAttachDialogView.h"

#include "foundation/io/VxLog.h"
#include "foundation/text/URLEncoding.h"
#include "platform/controls/Label.h"
#include "platform/controls/Progress.h"
#include "platform/drawing/Drawing.h"
#include "platform/io/Bundle.h"
#include "platform/io/Net.h"

LumoAttachDialogView::LumoAttachDialogView(const QRectF &frame)
    : DialogView(frame),
      m_pvDownload(m_dialogView->add<plat::Progress>(QRectF(15, 75, 220, 4))),
      m_lbDownload(m_dialogView->add<plat::Label>())
{
    m_pvDownload->setPose({.scaleY = 2});
    m_pvDownload->setCorner(4);
    m_pvDownload->setClips(true);
    m_pvDownload->setTint(Qt::blue);

    const double height = plat::textSize("0%", plat::systemFont(12, plat::Bold)).height() + 5;
    m_lbDownload->setFrame({15, 90, 220, height});
    m_lbDownload->setFont(plat::systemFont(12));
    showPercent(0);

    addCancelButton([this] { cencelDownlaod(); });
    setIconImageName("zorel_pop_title_icon_search");
    setDialogTitle(plat::Bundle::text("Downloading..."));
    DialogView::modifyLayout();
}

void LumoAttachDialogView::startDownload(const QString &url, Finished finished)
{
    m_finished = std::move(finished);
    plat::Request request;
    request.url = QUrl(URLEncoding::escapedLoosePercents(url));
    request.timeout = 10;
    request.mostBytes = 256 << 20; // the file's bytes stay in memory
    const auto begins = [this](const plat::Reply &reply, qint64 length) {
        VxLog::info(QStringLiteral("start download"));
        m_bIsFile = reply.isGood();
        m_nExpectedLength = length;
    };
    m_download = plat::Net::start(request, {.begins = begins,
                                            .data = [this](const QByteArray &piece) { receive(piece); },
                                            .ends = [this](const plat::Reply &reply) { end(reply); }});
}

void LumoAttachDialogView::cencelDownlaod()
{
    m_download.reset();
    remove();
}

void LumoAttachDialogView::receive(const QByteArray &piece)
{
    if (!m_bIsFile)
        return;
    m_data += piece;
    if (m_nExpectedLength > 0) {
        showPercent(int(qMin<qint64>(m_data.size() * 100 / m_nExpectedLength, 100)));
        return;
    }
    if (++m_nEmptyLengthPercent == 80)
        m_nEmptyLengthPercent = 50;
    showPercent(m_nEmptyLengthPercent);
}

void LumoAttachDialogView::end(const plat::Reply &reply)
{
    if (!reply.isGood()) {
        VxLog::info("ERROR : " + (reply.status == 0 ? reply.error : "status " + QString::number(reply.status)));
        setDialogTitle(plat::Bundle::text("Notice"));
        DialogView::modifyLayout();
        m_lbDownload->setText(plat::Bundle::text("Download failed"));
        return;
    }
    VxLog::info(QStringLiteral("finish download"));
    showPercent(100);
    const QPointer<LumoAttachDialogView> self(this); // a script runs, which may close the form
    const Finished finished = std::move(m_finished);
    finished(std::exchange(m_data, {}));
    if (self)
        cencelDownlaod();
}

void LumoAttachDialogView::showPercent(int percent)
{
    m_pvDownload->setValue(percent / 100.0);
    m_lbDownload->setText(QString::number(percent) + u'%');
}
