#pragma once

#include "foundation/dialogs/DialogView.h"

namespace plat {
class Label;
class Progress;
struct Reply;
} // namespace plat

// Downloads one file and shows how far that has come. After a failure it stays until the user cancels.
class LumoAttachDialogView : public DialogView
{
public:
    using Finished = std::function<void(const QByteArray &bytes)>;

    explicit LumoAttachDialogView(const QRectF &frame);
    void startDownload(const QString &url, Finished finished); // `finished` is only called for a whole file
    void cencelDownlaod();                                     // closes the dialog; nothing is reported after that

private:
    void receive(const QByteArray &piece);
    void end(const plat::Reply &reply);
    void showPercent(int percent);

    plat::Progress *m_pvDownload; // both belong to the dialog
    plat::Label *m_lbDownload;
    std::shared_ptr<void> m_download;
    Finished m_finished;
    QByteArray m_data;
    bool m_bIsFile = false;        // the answer is no error page
    qint64 m_nExpectedLength = 0;  // 0 or less: not announced
    int m_nEmptyLengthPercent = 0; // what shows while the length is unknown
};
