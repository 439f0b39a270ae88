/*
 * Sends damaged replies down two paths. Recognition goes through a local test server that answers
 * with the input, so the speech service fetches it as it would a real reply; translation hands the
 * bytes straight to its parser.
 */
#include "platform/core/Program.h"
#include "platform/io/Bundle.h"
#include "platform/services/Speech.h"
#include "support/Reader.h"
#include "support/TestServer.h"
#include "support/Tone.h"
#include "widgets/speech/TranslationCloudFree.h"

#include <QTemporaryDir>

// Takes damaged replies of the servers that recognise and translate.
namespace {

QByteArrayList recognitionSeeds()
{
    return {R"({"results":[{"alternatives":[{"transcript":"one","confidence":0.9}]},{"alternatives":[]}]})"};
}

void takeRecognition(const QByteArray &bytes)
{
    // One server and one clip for all inputs.
    thread_local TestServer server;
    thread_local const QTemporaryDir folder;
    const QString clip = folder.filePath("clip.wav");
    // The first input writes the clip, and later ones on the thread find it there.
    if (!QFile::exists(clip))
        writeTone(clip, 0.01);
    // The address and the reply must be in place before hear starts.
    plat::Bundle::setProperty("platform.speechService", server.url("/recognize"));
    server.forget();
    server.on("/recognize", TestServer::Reply(bytes));
    const auto speech = plat::Speech::make();
    // The clip is the same each time, so a refusal to start is not put down to the input and ends
    // the run. What is recognised does not matter.
    if (!speech->hear("en", clip, [](const QString &, bool) {}))
        std::abort();
    plat::Program::settle(5);
}

QByteArrayList translationSeeds()
{
    return {R"([[["One. ","하나.",null,null,3],["Two.","둘."]],null,"ko"])"};
}

void takeTranslation(const QByteArray &bytes)
{
    TranslationCloudFree::readReply(bytes);
}

const Reader s_readers[] = {
    {"recognition", recognitionSeeds, takeRecognition},
    {"translation", translationSeeds, takeTranslation},
};

} // namespace
