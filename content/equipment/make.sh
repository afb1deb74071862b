#!/bin/sh
# Makes the pictures of memory souls from those of the game itself; needs ffmpeg. Run it in the checkout after
#     GALLERY=memory-souls ctest --test-dir build/test -R gallery
set -e
cut() {
    ffmpeg -y -loglevel error -i $1 -vf "$2" -pix_fmt rgb24 -pred mixed content/equipment/$3.png
}
for memory in 102101 102102 102103 102104 102105 102106 102107; do
    picture=build/gallery/memory-souls-$memory.png
    # He waits in the snow there.
    [ $memory = 102102 ] && picture=content/Assets/2D/Texture/Gacha/Still/GachaTop_1002.png
    cut $picture scale=480:270 Memory_$memory
    cut $picture scale=-1:192,crop=192:192 MemoryIcon_$memory
done
