// Makes the game's sounds from their recipes: make_sounds RECIPES.json FOLDER [NAME...]
//
// Prints what each has become: its length, how loud its loudest moment is, and where most of it lies
// between low and high, since a sound that is wrong shows in these figures before anybody hears it.

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <filesystem>
#include <set>
#include <vorbis/vorbisenc.h>

#include "platform/data/Json.h"
#include "platform/data/Options.h"
#include "platform/data/Resources.h"
#include "tools/art/sounds/Recipe.h"

namespace {

using Samples = std::vector<std::array<float, 2>>;

// Packs the samples as Ogg Vorbis in memory: the encoder turns pieces into blocks, blocks into
// packets, and the stream gathers packets into pages that write appends to the file.
std::string encode(const Samples& samples) {
    vorbis_info info;
    vorbis_info_init(&info);
    vorbis_encode_init_vbr(&info, 2, tools::sampleRate, 0.3f);
    vorbis_comment comment;
    vorbis_comment_init(&comment);
    vorbis_dsp_state state;
    vorbis_analysis_init(&state, &info);
    vorbis_block block;
    vorbis_block_init(&state, &block);
    ogg_stream_state stream;
    ogg_stream_init(&stream, 1);  // the same recipe gives the same file

    std::string file;
    ogg_page page;
    // Takes either of the two Ogg calls: pageout gives a page once enough has gathered, flush
    // gives whatever is there.
    auto write = [&](int (*next)(ogg_stream_state*, ogg_page*)) {
        while (next(&stream, &page)) {
            file.append(reinterpret_cast<char*>(page.header), std::size_t(page.header_len));
            file.append(reinterpret_cast<char*>(page.body), std::size_t(page.body_len));
        }
    };
    ogg_packet headers[3];
    vorbis_analysis_headerout(&state, &comment, &headers[0], &headers[1], &headers[2]);
    for (ogg_packet& header : headers) ogg_stream_packetin(&stream, &header);
    // Vorbis wants its sound to begin on a new page, so the headers are flushed out first.
    write(ogg_stream_flush);

    constexpr std::size_t piece = 1024;
    // The <= allows a last, empty round when the length is a multiple of 1024, and its count of 0
    // tells the encoder that the end has come. With 2500 samples the last piece has 452, and the
    // end is told separately below. Either way it is told once.
    for (std::size_t from = 0; from <= samples.size(); from += piece) {
        std::size_t count = std::min(piece, samples.size() - from);
        float** sides = vorbis_analysis_buffer(&state, int(piece));
        for (std::size_t i = 0; i < count; ++i)
            for (std::size_t side = 0; side < 2; ++side) sides[side][i] = samples[from + i][side];
        vorbis_analysis_wrote(&state, int(count));
        if (count > 0 && count < piece) vorbis_analysis_wrote(&state, 0);  // the end
        // Everything that is ready is taken out before the next piece goes in.
        while (vorbis_analysis_blockout(&state, &block) == 1) {
            vorbis_analysis(&block, nullptr);
            vorbis_bitrate_addblock(&block);
            ogg_packet packet;
            while (vorbis_bitrate_flushpacket(&state, &packet)) {
                ogg_stream_packetin(&stream, &packet);
                write(ogg_stream_pageout);
            }
        }
        if (count < piece) break;
    }
    write(ogg_stream_flush);

    // Taken down in the reverse order of the setup, since the block hangs on the state and the
    // state on the info.
    ogg_stream_clear(&stream);
    vorbis_block_clear(&block);
    vorbis_dsp_clear(&state);
    vorbis_comment_clear(&comment);
    vorbis_info_clear(&info);
    return file;
}

void describe(const std::string& name, const Samples& samples, std::size_t bytes) {
    // The sums run over left plus right; change adds up the squared steps from one sample to the
    // next.
    float peak = 0, power = 0, change = 0;
    for (std::size_t i = 1; i < samples.size(); ++i) {
        float now = samples[i][0] + samples[i][1], step = now - samples[i - 1][0] - samples[i - 1][1];
        peak = std::max({peak, std::abs(samples[i][0]), std::abs(samples[i][1])});
        power += now * now;
        change += step * step;
    }
    // The mean frequency shows in how quickly the samples change.
    double middle = std::asin(std::min(1.0, std::sqrt(double(change) / power) / 2)) * tools::sampleRate / M_PI;
    std::printf("%-34s %6.2f s  peak %5.1f dB  mean %5.1f dB  around %5.0f Hz  %6zu bytes\n", name.c_str(),
                double(samples.size()) / tools::sampleRate, 20 * std::log10(double(peak)),
                10 * std::log10(double(power) / 4 / double(samples.size())), middle, bytes);
}

int makeAll(const platform::Options& options) {
    const std::vector<std::string>& arguments = options.arguments();
    const std::string& source = arguments[0];
    const std::optional<std::string> text = platform::readFile(source);
    if (!text) throw std::runtime_error("can't read " + source);
    const auto recipes = platform::fromJson<platform::OrderedMap<std::string, tools::Recipe>>(
        *text, {.source = source, .strict = true, .comments = true});
    // Without names the set is empty, which stands for all recipes; a name given twice counts
    // once.
    const std::set<std::string> wanted(arguments.begin() + 2, arguments.end());
    // Checked before anything is made, so a mistyped name leaves the folder as it was.
    for (const std::string& name : wanted)
        if (!recipes.contains(name)) throw platform::UsageError("there is no recipe " + name);

    // The order is that of the recipes, not that of the names given. Each file is written before
    // the next is rendered, so those made before a failure stay.
    for (const auto& [name, recipe] : recipes) {
        if (!wanted.empty() && !wanted.contains(name)) continue;
        const Samples samples = tools::render(recipe);
        if (samples.empty()) throw std::runtime_error(name + " is silent");
        const std::string file = encode(samples);
        if (!platform::writeFile(std::filesystem::path(arguments[1]) / (name + ".ogg"), file))
            throw std::runtime_error("can't write " + name);
        describe(name, samples, file.size());
    }
    return 0;
}

}  // namespace

int main(int argc, char** argv) {
    const platform::Usage usage{.name = "make_sounds",
                                .arguments = "RECIPES.json FOLDER [NAME...]",
                                .purpose = "Makes sounds from their recipes: all, or those named."};
    return platform::runMain(usage, argc, argv, makeAll);
}
